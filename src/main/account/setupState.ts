import type { ProfileSetup } from '#shared/ipc/settings';
import { configShowsPriorSetup } from '../config/priorSetup';
import { loadConfig } from '../config/store';
import { accountOf, getActiveScope } from '../profile/scope';
import { settlesWithin } from '../service/settlesWithin';
import { adoptAccountName } from './accountName';

const CLOUD_NAME_TIMEOUT_MS = 5000;

/**
 * What the interface must know of the active profile before it greets its user. Fails where nobody
 * can tell: whoever is taken for new is asked for a name, and it replaces the one they had.
 */
export async function readProfileSetupState(): Promise<ProfileSetup> {
  const scope = getActiveScope();
  const readName = async () => (await loadConfig({ scope })).preferred_name.trim();
  const known = await readName();
  if (known) return { returning: true, preferredName: known };
  const returning = await configShowsPriorSetup({ scope });
  if (!accountOf(scope)) return { returning, preferredName: '' };
  // They may have told on another computer, or lost their settings on this one.
  let isTold = false;
  const asking = adoptAccountName().then((answer) => {
    isTold = answer;
  });
  await settlesWithin(asking, CLOUD_NAME_TIMEOUT_MS);
  const preferredName = await readName();
  if (!isTold && !returning) throw new Error("the account's name can't be read");
  return { returning: returning || preferredName !== '', preferredName };
}
