import { DEFAULT_CHARACTER_UUIDS, DEFAULT_CHARACTERS_OWNER } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { getCharacter, patchCharacter } from '../companions/characters';
import { companionsHaveIds } from '../companions/legacyShape';
import { loadConfig, updateConfig } from '../config/store';
import { logger } from '../service/log';

const BUILT_IN_IDS: string[] = Object.values(DEFAULT_CHARACTER_UUIDS);

/**
 * The built-in companions were copies of their own kind once; now they are public characters that
 * the user has at home. Brings the active profile there. A failure leaves the rest for the next time.
 */
export async function runDefaultsToWorldMigration(): Promise<void> {
  if (!companionsHaveIds()) return;
  const { added_defaults_backfilled, defaults_to_world_migrated } = await loadConfig();
  const copies = await builtInCopies();
  // Before the copies change: what they were tells who was at home.
  if (!added_defaults_backfilled) await keepAtHome(copies.filter((copy) => copy.is_default));
  for (const { id, name } of copies.filter(isOutdated)) {
    await patchCharacter(id, asPublic);
    logger.info(`defaults→world migration: healed ${name} (${id})`);
  }
  if (!defaults_to_world_migrated) await moveToWorld();
}

async function builtInCopies(): Promise<Character[]> {
  const copies = await Promise.all(BUILT_IN_IDS.map((id) => getCharacter(id).catch(unlessDamaged)));
  return copies.filter((copy) => copy !== null);
}

/** A damaged copy counts as none, but one that can't be read just now must be waited for. */
function unlessDamaged(error: NodeJS.ErrnoException): null {
  if (error.code) throw error;
  return null;
}

const keepAtHome = (defaults: Character[]) =>
  updateConfig((config) => ({
    ...config,
    added_default_ids: [...new Set([...config.added_default_ids, ...defaults.map(({ id }) => id)])],
    added_defaults_backfilled: true,
  }));

const moveToWorld = () =>
  updateConfig((config) => {
    const moved = config.added_default_ids.filter((id) => BUILT_IN_IDS.includes(id));
    return {
      ...config,
      added_default_ids: config.added_default_ids.filter((id) => !moved.includes(id)),
      added_world_ids: [...new Set([...config.added_world_ids, ...moved])],
      defaults_to_world_migrated: true,
    };
  });

/** Older builds showed a picture that came with the program. */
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
    // Without it the hosted persona and portrait are taken again.
    cloud_updated_at: copy.is_default || losesPortrait ? null : copy.cloud_updated_at,
  };
}
