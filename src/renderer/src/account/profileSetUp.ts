import type { UserConfig } from '#shared/config';
import { kez } from '../link/kez';

const PROFILE_READ_RETRY_MS = 500;

/** Tells whether the open profile has been set up; `null` if unknown. */
export async function isProfileSetUp(known?: UserConfig): Promise<boolean | null> {
  try {
    const { preferred_name } = known ?? (await kez.getConfig());
    return preferred_name.trim() !== '' || (await kez.configProfileState()).returning;
  } catch {
    return null;
  }
}

/**
 * Returns the user's name if the open profile is new, but the user has set up an account on this
 * computer before.
 */
export const nameFromAccount = (): Promise<string> =>
  kez.configProfileState().then(
    ({ returning, preferredName }) => (returning ? '' : preferredName),
    () => '',
  );

/** Tries a second time if the first answer is unknown. */
export async function readProfileSetUp(): Promise<boolean | null> {
  const answer = await isProfileSetUp();
  if (answer !== null) return answer;
  await new Promise((resolve) => setTimeout(resolve, PROFILE_READ_RETRY_MS));
  return isProfileSetUp();
}
