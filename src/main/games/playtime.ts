import type { UserConfig } from '#shared/config';
import { listCharacters } from '../companions/characters';
import { loadConfig, updateConfig } from '../config/store';
import { getActiveScope } from '../profile/scope';

/** Adds the length of a game session to the total of the profile that it was played in. */
export async function addPlaytimeMs(deltaMs: number, scope?: string): Promise<void> {
  if (!Number.isFinite(deltaMs) || deltaMs <= 0) return;
  const add = (config: UserConfig) => ({
    ...config,
    total_playtime_ms: config.total_playtime_ms + Math.round(deltaMs),
  });
  await updateConfig(add, { scope });
}

/** Starts the total with what the companions played before there was one. */
export async function backfillTotalPlaytimeOnce(): Promise<void> {
  const scope = getActiveScope();
  if ((await loadConfig()).total_playtime_backfilled) return;
  let played = 0;
  try {
    for (const { playtime_ms } of await listCharacters()) played += playtime_ms;
  } catch {
    // The next start tries again.
    return;
  }
  await updateConfig(
    (config) =>
      config.total_playtime_backfilled
        ? config
        : {
            ...config,
            total_playtime_ms: Math.max(config.total_playtime_ms, played),
            total_playtime_backfilled: true,
          },
    { scope },
  );
}
