import type { UserConfig } from '#shared/config';
import { isRecord, textOf } from '#shared/json';
import {
  coerceStardewAppearance,
  describeStardewAppearance,
  STARDEW_DEFAULT_APPEARANCE,
  type StardewAppearance,
  StardewAppearanceSchema,
} from '#shared/stardew/farmer';
import { getCharacter } from '../../companions/characters';
import {
  type GameProfile,
  readGameProfile,
  writeGameProfile,
} from '../../companions/cloud/gameProfiles';
import { loadConfig, updateConfig } from '../../config/store';
import { callWithTool } from '../../llm/callWithTool';
import { currentLlmCapability } from '../../llm/capability';
import { trackScopedWrite } from '../../profile/barrier';
import { getActiveScope } from '../../profile/scope';
import { loggerFor } from '../../service/log';
import { settlesWithin } from '../../service/settlesWithin';
import {
  APPEARANCE_SYSTEM,
  APPEARANCE_TOOL,
  appearanceQuestion,
  gatherAppearanceText,
  portraitOf,
} from './persona';

// A companion's look on a farm. A model chooses it once, and all devices share it.

const log = loggerFor('kez/stardew');

const SUMMON_WAIT_MS = 6000;
const CLOUD_WAIT_MS = 1500;
/** At least this many of the nine fields must be valid. */
const MIN_FIELDS = 5;
const MAX_TOKENS = 600;
/** The version of the prompt. Version 1 never saw a picture. */
const VERSION = 2;
const OBSERVED_CHARS = 300;

interface Look {
  appearance: StardewAppearance;
  /** "default" is only used for this session. */
  source: 'user' | 'auto' | 'default';
}
type Chosen = Look & { version: number };

const DEFAULT: Look = { appearance: STARDEW_DEFAULT_APPEARANCE, source: 'default' };
const reasonOf = (error: unknown) => (error as Error).message;

/** Returns the companion's look, or the default after `waitMs`. Never rejects. */
export async function appearanceForSummon(
  characterId: string,
  waitMs = SUMMON_WAIT_MS,
): Promise<Look> {
  const search = getOrDeriveAppearance(characterId).catch(() => DEFAULT);
  if (await settlesWithin(search, waitMs)) return search;
  log.info(
    `appearance not ready after ${waitMs}ms, default look this session (derivation continues)`,
  );
  return DEFAULT;
}

const searches = new Map<string, Promise<Look>>();

/** Concurrent calls share one result. */
export function getOrDeriveAppearance(characterId: string): Promise<Look> {
  const running = searches.get(characterId);
  if (running) return running;
  const search = findLook(characterId, getActiveScope()).finally(() =>
    searches.delete(characterId),
  );
  searches.set(characterId, search);
  return search;
}

const keyOf = (characterId: string) => ({ characterId, game: 'stardew', kind: 'appearance' });

async function findLook(characterId: string, scope: string): Promise<Look> {
  const config = await loadConfig({ scope }).catch((error) => {
    log.warn(`appearance: config read failed: ${reasonOf(error)}`);
    return null;
  });
  const stored = config && readStoredAppearance(config, characterId);
  if (stored?.source === 'user') return stored;

  const save = (look: Chosen) => keepLook(characterId, look, scope);
  const cloudRead = readGameProfile(keyOf(characterId)).then(parseProfile);
  if (stored && !(await settlesWithin(cloudRead, CLOUD_WAIT_MS))) {
    log.info(
      `appearance: cloud read slower than ${CLOUD_WAIT_MS}ms, using the local copy and refreshing it in the background`,
    );
    cloudRead.then(
      (late) => late && save(late),
      () => {},
    );
    return stored;
  }
  const shared = await cloudRead.catch((error) => {
    log.info(`appearance: cloud read unavailable (${reasonOf(error)}), using the local copy`);
    return null;
  });
  if (shared) await save(shared);
  if (shared ?? stored) return shared ?? stored ?? DEFAULT;
  const chosen = await chooseWithModel(characterId);
  if (!chosen) return DEFAULT;
  await save(chosen);
  return chosen;
}

/** Returns `null` for a look that is no longer valid, or that an older prompt chose. */
function readStoredAppearance(
  { stardew_appearance }: Pick<UserConfig, 'stardew_appearance'>,
  characterId: string,
): Look | null {
  const row = stardew_appearance?.[characterId];
  const { data: appearance } = StardewAppearanceSchema.safeParse(row);
  if (!row || !appearance) return null;
  const { source, version = 1 } = row;
  return source === 'user' || version >= VERSION ? { appearance, source } : null;
}

function parseProfile(profile: GameProfile | null): Chosen | null {
  if (!profile || !isRecord(profile.data)) return null;
  const { source, version, data } = profile;
  if (source !== 'user' && version < VERSION) return null;
  const { appearance, salvaged } = coerceStardewAppearance(data);
  return salvaged >= MIN_FIELDS ? { appearance, source, version } : null;
}

async function chooseWithModel(characterId: string): Promise<Chosen | null> {
  const character = await getCharacter(characterId);
  if (!character) return null;
  const { name } = character;
  const text = gatherAppearanceText(character);
  const portrait = await portraitOf(character);
  const canSee = portrait !== null && (await currentLlmCapability()).vision === 'yes';
  const image = canSee ? portrait : null;
  if (!text && !image) return null;

  const giveUp = (why: string) => {
    log.warn(`appearance derivation ${why}, default look this session`);
    return null;
  };
  const content = appearanceQuestion(name, text, image);
  const request = { system: APPEARANCE_SYSTEM, content, maxTokens: MAX_TOKENS };
  const answer = await callWithTool(APPEARANCE_TOOL, request).catch((error) =>
    giveUp(`failed for ${name}: ${reasonOf(error)}`),
  );
  if (answer === null) return null;
  if (!answer) return giveUp(`returned no tool call for ${name}`);
  const { appearance, salvaged } = coerceStardewAppearance(answer);
  if (salvaged < MIN_FIELDS) return giveUp(`for ${name} had only ${salvaged} usable fields`);

  const observed = textOf(answer.observed).slice(0, OBSERVED_CHARS);
  log.info(
    `${name} in Stardew (${image ? 'from the portrait' : 'from text'}, ${salvaged}/9 fields): ${describeStardewAppearance(appearance)}${observed && ` | observed: ${observed}`}`,
  );
  const look: Chosen = { appearance, source: 'auto', version: VERSION };
  // Don't share a look that was chosen without the portrait: another device may see it.
  if (image || !character.portrait_image?.trim()) return shareLook(characterId, name, look);
  log.info(
    `appearance for ${name} was derived without seeing the portrait; kept locally, not shared`,
  );
  return look;
}

/** Uploads the look for all devices. If another one was first, returns that one. */
async function shareLook(characterId: string, name: string, look: Chosen): Promise<Chosen> {
  const { appearance: data, version } = look;
  try {
    const stored = await writeGameProfile(keyOf(characterId), { version, source: 'auto', data });
    const winner = stored.won ? null : parseProfile(stored.profile);
    if (!winner) return look;
    log.info(`appearance: another client's look was stored first for ${name}, using it`);
    return winner;
  } catch (error) {
    log.info(`appearance: cloud write skipped (${reasonOf(error)}), kept locally`);
    return look;
  }
}

/** Saves the look, unless the user has chosen one. */
async function keepLook(
  characterId: string,
  { appearance, version }: Chosen,
  scope: string,
): Promise<void> {
  const change = updateConfig(
    (config) => {
      const all = config.stardew_appearance ?? {};
      if (all[characterId]?.source === 'user') return config;
      const row = { ...appearance, source: 'auto' as const, version };
      return { ...config, stardew_appearance: { ...all, [characterId]: row } };
    },
    { scope },
  );
  await trackScopedWrite(change).catch((error) =>
    log.warn(`appearance cache write failed: ${reasonOf(error)}`),
  );
}
