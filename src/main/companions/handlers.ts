import { isBuiltIn } from '#shared/builtIns';
import { type Character, CharacterSchema } from '#shared/character';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { updateConfig } from '../config/store';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { paths } from '../profile/paths';
import { currentUserId } from '../profile/scope';
import { withFileLock } from '../storage/fileLock';
import { capture } from '../telemetry/analytics';
import { getCharacter, listCharacters, saveCharacter } from './characters';
import { checkCreateQuota, recordCreation } from './creationQuota';
import { libraryIsFull, SLOT_LIMIT_REACHED_MESSAGE } from './homeSlots';
import { endCompanionWork } from './liveWork';
import { deleteCharacter, resetMemoryForCharacter } from './removal';

export function registerCompanionsIpc(): void {
  handle(IpcChannel.chars.list, [], listCharacters);
  handle(IpcChannel.chars.get, [IdSchema], (id) => getCharacter(id));
  handle(IpcChannel.chars.save, [CharacterSchema], scopedChange(saveInTurn));
  handle(IpcChannel.chars.delete, [IdSchema], scopedChange(remove));
  handle(IpcChannel.chars.resetMemory, [IdSchema], scopedChange(resetMemoryForCharacter));
  handle(IpcChannel.chars.checkCreateQuota, [], checkCreateQuota);
}

/** One at a time: two new companions at once would both find the last place free. */
const saveInTurn = (character: Character): Promise<Character> =>
  withFileLock(paths.charactersDir(), () => save(character));

async function save(character: Character): Promise<Character> {
  const stored = await getCharacter(character.id).catch(() => null);
  if (!stored) {
    if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
    if ((await checkCreateQuota()).blocked) {
      throw new Error('character creation failed: daily_limit_reached');
    }
  }
  // Only publishing makes a companion shared, whatever the page says.
  const shared = stored?.shared ?? false;
  // Somebody else's companion stays theirs.
  const owner = character.owner ?? (isBuiltIn(character) ? null : currentUserId());
  const saved = await saveCharacter({ ...character, owner, shared });
  if (!stored) {
    capture('character_created', { source: 'custom', shared });
    await recordCreation();
  }
  return saved;
}

async function remove(id: string): Promise<void> {
  const character = await getCharacter(id);
  if (!character) throw new Error('Character not found.');
  if (!isBuiltIn(character)) return deleteCharacter(id);
  endCompanionWork(paths.memoryDir(id));
  // A built-in companion only leaves the home screen, and may be invited again.
  await updateConfig((config) => ({
    ...config,
    added_default_ids: config.added_default_ids.filter((added) => added !== id),
    added_world_ids: config.added_world_ids.filter((added) => added !== id),
  }));
}
