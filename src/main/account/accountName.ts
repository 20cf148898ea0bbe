import { loadConfig, onConfigChanged, updateConfig } from '../config/store';
import { fetchMyProfile, upsertMyProfile } from '../hosted/userNames';
import { currentUserId } from '../profile/scope';
import { logger } from '../service/log';

/** From now on the account has the name that the user chooses on this computer. */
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
 * Companions call the user on each computer what they were told last. A name that the account couldn't
 * be told yet stays, and is stored there. Returns whether the account could be asked.
 */
export async function adoptAccountName(): Promise<boolean> {
  const account = currentUserId();
  if (!account) return true;
  const profile = await fetchMyProfile(account);
  if (!profile) return false;
  const { preferred_name, account_name } = await loadConfig({ scope: account });
  const { name } = profile;
  const isUntold = preferred_name.trim() && account_name && preferred_name.trim() !== account_name;
  if (!name || isUntold) await store(preferred_name, account);
  else if (name !== preferred_name || name !== account_name) {
    await updateConfig(
      (now) => ({
        ...now,
        account_name: name,
        // The user may have chosen another one while the account answered.
        preferred_name: now.preferred_name === preferred_name ? name : now.preferred_name,
      }),
      { scope: account },
    );
  }
  return true;
}
