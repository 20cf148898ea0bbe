import { loadConfig, updateConfig } from '../config/store';
import { fetchMyProfileName } from '../hosted/userNames';
import { currentUserId } from '../profile/scope';

/** Companions call the user on a new computer what they were told on the old one. */
export async function adoptAccountName(): Promise<void> {
  const account = currentUserId();
  if (!account || (await loadConfig()).preferred_name.trim()) return;
  const name = await fetchMyProfileName(account);
  if (!name) return;
  await updateConfig(
    (config) => ({ ...config, preferred_name: config.preferred_name.trim() || name }),
    { scope: account },
  );
}
