import type { ProfileSetup } from '#shared/ipc/settings';
import { configShowsPriorSetup } from '../config/priorSetup';
import { loadConfig } from '../config/store';
import { accountOf, getActiveScope } from '../profile/scope';
import { errorName, logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { adoptAccountName } from './accountName';

const CLOUD_NAME_TIMEOUT_MS = 5000;

/** What the interface must know of the active profile before it greets its user. */
export async function readProfileSetupState(): Promise<ProfileSetup> {
  const scope = getActiveScope();
  const readName = async () => (await loadConfig({ scope })).preferred_name.trim();
  try {
    const preferredName = await readName();
    const returning = preferredName !== '' || (await configShowsPriorSetup({ scope }));
    if (preferredName || !returning || !accountOf(scope)) return { returning, preferredName };
    // Settings that were lost once may have taken the name along.
    await settlesWithin(adoptAccountName(), CLOUD_NAME_TIMEOUT_MS);
    return { returning, preferredName: await readName() };
  } catch (error) {
    logger.warn(`profile setup check failed: ${errorName(error)}`);
    return { returning: false, preferredName: '' };
  }
}
