import { loadConfig, onConfigChanged, updateConfig } from '../config/store';
import { fetchMyProfile, upsertMyProfile } from '../hosted/userNames';
import { currentUserId } from '../profile/scope';
import { logger } from '../service/log';

/** Stores the user's name in the account each time it changes on this computer. */
export function followAccountName(): void {
  onConfigChanged(['preferred_name'], ({ preferred_name, account_name }) => {
    const account = currentUserId();
    if (!account || preferred_name === account_name) return;
    store(preferred_name, account).catch((error: Error) =>
      logger.warn(`profile name sync failed: ${error.message}`),
    );
  });
}

async function store(name: string, account: string): Promise<void> {
  if (!(await upsertMyProfile(name, account))) return;
  await updateConfig((config) => ({ ...config, account_name: name.trim() }), { scope: account });
}

/**
 * Takes the user's name from the account, so that it is the same on all computers. A changed name
 * that couldn't be stored in the account yet is kept, and stored now. Returns whether the account
 * could be read.
 */
export async function adoptAccountName(): Promise<boolean> {
  const account = currentUserId();
  if (!account) return true;
  const profile = await fetchMyProfile(account);
  if (!profile) return false;
  const { preferred_name, account_name } = await loadConfig({ scope: account });
  const { name } = profile;
  const isUnsynced =
    preferred_name.trim() && account_name && preferred_name.trim() !== account_name;
  if (!name || isUnsynced) await store(preferred_name, account);
  else if (name !== preferred_name || name !== account_name) {
    await updateConfig(
      (current) => ({
        ...current,
        account_name: name,
        // Keep a name that the user chose while the request ran.
        preferred_name: current.preferred_name === preferred_name ? name : current.preferred_name,
      }),
      { scope: account },
    );
  }
  return true;
}
