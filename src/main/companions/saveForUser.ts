import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { updateConfig } from '../config/store';
import { paths } from '../profile/paths';
import { currentUserId } from '../profile/scope';
import { withFileLock } from '../storage/fileLock';
import { capture } from '../telemetry/analytics';
import { getCharacter, saveCharacter } from './characters';
import { checkCreateQuota, recordCreation } from './creationQuota';
import { homeCompanions, libraryIsFull, SLOT_LIMIT_REACHED_MESSAGE } from './homeSlots';

/**
 * Saves a companion as its user may: a new one takes a place at home and counts for the day. One at
 * a time, or two new ones at once would both find the last place free.
 */
export const saveForUser = (character: Character): Promise<Character> =>
  withFileLock(paths.charactersDir(), () => save(character));

/** Brings a built-in companion back to the home screen that she was taken off. */
export const restoreForUser = (id: string): Promise<void> =>
  withFileLock(paths.charactersDir(), async () => {
    const character = await getCharacter(id);
    if (!character) throw new Error('Character not found.');
    if (!isBuiltIn(character)) throw new Error('Only default characters can be restored.');
    if ((await homeCompanions()).some((companion) => companion.id === id)) return;
    if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
    await updateConfig((config) => ({
      ...config,
      added_default_ids: [...new Set([...config.added_default_ids, id])],
      added_world_ids: [...new Set([...config.added_world_ids, id])],
    }));
  });

async function save(character: Character): Promise<Character> {
  const stored = await getCharacter(character.id).catch(() => null);
  if (!stored) {
    if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
    if ((await checkCreateQuota()).blocked) {
      throw new Error('character creation failed: daily_limit_reached');
    }
  }
  // Only publishing makes a companion shared, whatever the page says; it may take that back.
  const shared = character.shared && (stored?.shared ?? false);
  // Somebody else's companion stays theirs.
  const owner = character.owner ?? (isBuiltIn(character) ? null : currentUserId());
  const saved = await saveCharacter({ ...character, owner, shared });
  if (!stored) {
    capture('character_created', { source: 'custom', shared });
    await recordCreation();
  }
  return saved;
}
