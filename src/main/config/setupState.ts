/*
 * Tells the interface whether the user is returning, and under what name. The settings are loaded
 * first, because that load may repair the file, which `configShowsPriorSetup` then counts as a
 * sign. If the check fails, the user is greeted as new.
 */
import type { ProfileSetup } from '#shared/ipc/settings';
import { getActiveScope } from '../profile/scope';
import { errorName, logger } from '../service/log';
import { configShowsPriorSetup } from './priorSetup';
import { loadConfig } from './store';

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
