import type { ProfileSetup } from '#shared/ipc/settings';
import { configShowsPriorSetup } from '../config/priorSetup';
import { loadConfig } from '../config/store';
import { accountOf, getActiveScope } from '../profile/scope';
import { settlesWithin } from '../service/settlesWithin';
import { adoptAccountName } from './accountName';

const CLOUD_NAME_TIMEOUT_MS = 5000;

/**
 * Returns whether the profile was set up before, and the user's name. Rejects if that is unknown.
 * Otherwise the user would be asked again, and replace the old name.
 */
export async function readProfileSetupState(): Promise<ProfileSetup> {
  const scope = getActiveScope();
  const readName = async () => (await loadConfig({ scope })).preferred_name.trim();
  const storedName = await readName();
  if (storedName) return { returning: true, preferredName: storedName };
  const returning = await configShowsPriorSetup({ scope });
  if (!accountOf(scope)) return { returning, preferredName: '' };
  // The name may have been set on another computer, or lost on this one.
  let isNameRead = false;
  const reading = adoptAccountName().then((answer) => {
    isNameRead = answer;
  });
  await settlesWithin(reading, CLOUD_NAME_TIMEOUT_MS);
  const preferredName = await readName();
  if (!isNameRead && !returning) throw new Error("the account's name can't be read");
  return { returning: returning || preferredName !== '', preferredName };
}
