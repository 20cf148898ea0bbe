import { DEFAULT_CHARACTER_UUIDS, DEFAULT_CHARACTERS_OWNER } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { codeOf } from '#shared/codedError';
import { getCharacter, patchCharacter, storedIds } from '../companions/characters';
import { companionsHaveIds } from '../companions/legacyShape';
import { loadConfig, updateConfig } from '../config/store';
import { logger } from '../service/log';

const BUILT_IN_IDS: string[] = Object.values(DEFAULT_CHARACTER_UUIDS);

/**
 * Converts the built-in companions of the open profile into public characters that the user has
 * added. Older builds had a separate kind for them. Companions that can't be read or written are
 * left for the next start.
 */
export async function runDefaultsToWorldMigration(): Promise<void> {
  if (!companionsHaveIds()) return;
  const { added_defaults_backfilled, defaults_to_world_migrated } = await loadConfig();
  const { companions, isWhole } = await readCompanions();
  // Do this before the copies change: their old `is_default` shows which companions were added.
  if (!added_defaults_backfilled) {
    await addToHome(
      companions.filter((companion) => companion.is_default),
      isWhole,
    );
  }
  const copies = companions.filter(({ id }) => BUILT_IN_IDS.includes(id));
  const failed = await convert(copies.filter(isOutdated));
  if (defaults_to_world_migrated) return;
  const ready = copies.filter((copy) => !failed.includes(copy)).map(({ id }) => id);
  await moveToWorld(ready, isWhole && failed.length === 0);
}

/**
 * Reads all companions. `isWhole` is false if one is temporarily unreadable; damaged ones are
 * skipped.
 */
async function readCompanions(): Promise<{ companions: Character[]; isWhole: boolean }> {
  const companions: Character[] = [];
  let isWhole = true;
  for (const id of await storedIds()) {
    const companion = await getCharacter(id).catch((error) => {
      isWhole &&= codeOf(error) === undefined;
      return null;
    });
    if (companion) companions.push(companion);
  }
  return { companions, isWhole };
}

/** Converts the copies. Returns those that failed. */
async function convert(copies: Character[]): Promise<Character[]> {
  const failed: Character[] = [];
  for (const copy of copies) {
    const { id, name } = copy;
    try {
      await patchCharacter(id, asPublic);
      logger.info(`defaults→world migration: healed ${name} (${id})`);
    } catch (error) {
      logger.warn(`defaults→world migration: FAILED to heal ${id}: ${(error as Error).message}`);
      failed.push(copy);
    }
  }
  return failed;
}

const addToHome = (defaults: Character[], isWhole: boolean) =>
  updateConfig((config) => ({
    ...config,
    added_default_ids: [...new Set([...config.added_default_ids, ...defaults.map(({ id }) => id)])],
    added_defaults_backfilled: isWhole,
  }));

const moveToWorld = (ready: string[], isWhole: boolean) =>
  updateConfig((config) => {
    const moves = (id: string) => BUILT_IN_IDS.includes(id) && (isWhole || ready.includes(id));
    return {
      ...config,
      added_default_ids: config.added_default_ids.filter((id) => !moves(id)),
      added_world_ids: [
        ...new Set([...config.added_world_ids, ...config.added_default_ids.filter(moves)]),
      ],
      defaults_to_world_migrated: isWhole,
    };
  });

/** Whether the portrait is a picture that older builds shipped. */
const hasPackagedPortrait = ({ portrait_image }: Character) =>
  portrait_image?.startsWith('./') ?? false;

const isOutdated = (copy: Character) =>
  copy.is_default ||
  copy.kind !== 'custom' ||
  copy.owner !== DEFAULT_CHARACTERS_OWNER ||
  hasPackagedPortrait(copy);

function asPublic(copy: Character): Character {
  const losesPortrait = hasPackagedPortrait(copy);
  return {
    ...copy,
    is_default: false,
    owner: DEFAULT_CHARACTERS_OWNER,
    kind: 'custom',
    shared: copy.is_default || copy.shared,
    portrait_image: losesPortrait ? null : copy.portrait_image,
    // `null` makes the next sync fetch the hosted persona and portrait again.
    cloud_updated_at: copy.is_default || losesPortrait ? null : copy.cloud_updated_at,
  };
}
