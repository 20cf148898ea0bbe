import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import { listCharacters, patchCharacter } from '../companions/characters';
import { loadConfig, updateConfig } from '../config/store';
import { trackScopedWrite } from '../profile/barrier';
import { getActiveScope } from '../profile/scope';
import { errorName, logger } from '../service/log';

/** Adds the length of a session to the total playtime of its profile. */
export async function addPlaytimeMs(deltaMs: number, scope?: string): Promise<void> {
  if (!Number.isFinite(deltaMs) || deltaMs <= 0) return;
  const add = (config: UserConfig) => ({
    ...config,
    total_playtime_ms: config.total_playtime_ms + Math.round(deltaMs),
  });
  await updateConfig(add, { scope });
}

/** Saves when a companion last joined a game. */
export async function noteLaunched(characterId: string, scope: string): Promise<void> {
  const last_launched = new Date().toISOString();
  await catchAndLog(
    patchCharacter(characterId, (character) => ({ ...character, last_launched }), { scope }),
  );
}

/** Adds a session's length to the companion's playtime, and to the profile's. */
export async function notePlayed(characterId: string, ms: number, scope: string): Promise<void> {
  const add = (character: Character) => ({
    ...character,
    playtime_ms: character.playtime_ms + Math.round(ms),
  });
  await catchAndLog(patchCharacter(characterId, add, { scope }));
  await catchAndLog(addPlaytimeMs(ms, scope));
}

const catchAndLog = (write: Promise<unknown>): Promise<unknown> =>
  trackScopedWrite(write).catch((error) =>
    logger.warn(`what a companion played is lost: ${errorName(error)}`),
  );

/** Initialises the total with the companions' playtime from before the total existed. */
export async function backfillTotalPlaytimeOnce(): Promise<void> {
  const scope = getActiveScope();
  if ((await loadConfig()).total_playtime_backfilled) return;
  let played = 0;
  try {
    for (const { playtime_ms } of await listCharacters()) played += playtime_ms;
  } catch {
    // Try again at the next start.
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
