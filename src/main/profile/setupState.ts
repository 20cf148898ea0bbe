import type { ProfileSetup } from '#shared/ipc/settings';
import { errorName, logger } from '../app/log';
import { configShowsPriorSetup } from '../config/priorSetup';
import { loadConfig } from '../config/store';
import { getActiveScope } from './scope';

/** What the interface must know of the active profile before it greets its user. */
export async function readProfileSetupState(): Promise<ProfileSetup> {
  const scope = getActiveScope();
  try {
    const preferredName = (await loadConfig()).preferred_name.trim();
    const returning = preferredName !== '' || (await configShowsPriorSetup({ scope }));
    return { returning, preferredName };
  } catch (error) {
    logger.warn(`profile setup check failed: ${errorName(error)}`);
    return { returning: false, preferredName: '' };
  }
}
