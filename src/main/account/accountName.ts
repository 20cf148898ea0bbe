import { loadConfig, updateConfig } from '../config/store';
import { fetchMyProfile } from '../hosted/userNames';
import { currentUserId } from '../profile/scope';

/**
 * Companions call the user on a new computer what they were told on the old one. Answers whether it
 * is known what that was, if anything.
 */
export async function adoptAccountName(): Promise<boolean> {
  const account = currentUserId();
  if (!account || (await loadConfig()).preferred_name.trim()) return true;
  const profile = await fetchMyProfile(account);
  const name = profile?.name;
  if (name) {
    await updateConfig(
      (config) => ({ ...config, preferred_name: config.preferred_name.trim() || name }),
      { scope: account },
    );
  }
  return profile !== null;
}
