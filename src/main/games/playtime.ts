import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import { listCharacters, patchCharacter } from '../companions/characters';
import { loadConfig, updateConfig } from '../config/store';
import { trackScopedWrite } from '../profile/barrier';
import { getActiveScope } from '../profile/scope';
import { errorName, logger } from '../service/log';

/** Adds the length of a game session to the total of the profile that it was played in. */
export async function addPlaytimeMs(deltaMs: number, scope?: string): Promise<void> {
  if (!Number.isFinite(deltaMs) || deltaMs <= 0) return;
  const add = (config: UserConfig) => ({
    ...config,
    total_playtime_ms: config.total_playtime_ms + Math.round(deltaMs),
  });
  await updateConfig(add, { scope });
}

/** A companion has joined a game. */
export async function noteLaunched(characterId: string, scope: string): Promise<void> {
  const last_launched = new Date().toISOString();
  await note(patchCharacter(characterId, (it) => ({ ...it, last_launched }), { scope }));
}

/** A companion has left a game, after so long. */
export async function notePlayed(characterId: string, ms: number, scope: string): Promise<void> {
  const add = (it: Character) => ({ ...it, playtime_ms: it.playtime_ms + Math.round(ms) });
  await note(patchCharacter(characterId, add, { scope }));
  await note(addPlaytimeMs(ms, scope));
}

const note = (write: Promise<unknown>): Promise<unknown> =>
  trackScopedWrite(write).catch((error) =>
    logger.warn(`what a companion played is lost: ${errorName(error)}`),
  );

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
