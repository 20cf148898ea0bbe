import type { UserConfig } from '#shared/config';
import { logger } from '../service/log';
import { loadConfig, onConfigChanged } from './store';

const followers = new Set<() => Promise<void>>();

/** Applies settings now, at each change, and when another profile opens. */
export async function followSettings(
  keys: readonly (keyof UserConfig)[],
  apply: (config: UserConfig) => unknown,
): Promise<void> {
  const applyStored = async () => void (await apply(await loadConfig()));
  followers.add(applyStored);
  onConfigChanged(keys, apply);
  await applyStored();
}

/** Applies all followed settings. Only for `app/profileSwitch.ts`, once another profile is open. */
export async function applySettings(): Promise<void> {
  for (const apply of followers) {
    await apply().catch((error) => logger.warn(`settings not applied: ${error.message}`));
  }
}
