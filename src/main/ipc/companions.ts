import { type Character, CharacterSchema } from '#shared/character';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter, listCharacters, saveCharacter } from '../companions/characters';
import { checkCreateQuota, recordCreation } from '../companions/creationQuota';
import { currentUserId, libraryIsFull, SLOT_LIMIT_REACHED_MESSAGE } from '../companions/homeSlots';
import { deleteCharacter, resetMemoryForCharacter } from '../companions/removal';
import { updateConfig } from '../config/store';
import { cancelInflightTurn } from '../conversation/turns';
import { handle } from './handle';

export function registerCompanionsIpc(): void {
  handle(IpcChannel.chars.list, [], listCharacters);
  handle(IpcChannel.chars.get, [IdSchema], (id) => getCharacter(id));
  handle(IpcChannel.chars.save, [CharacterSchema], save);
  handle(IpcChannel.chars.delete, [IdSchema], remove);
  handle(IpcChannel.chars.resetMemory, [IdSchema], (id) => {
    cancelInflightTurn(id);
    return resetMemoryForCharacter(id);
  });
  handle(IpcChannel.chars.checkCreateQuota, [], checkCreateQuota);
}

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
  const owner = character.is_default ? character.owner : (currentUserId() ?? character.owner);
  const saved = await saveCharacter({ ...character, owner, shared });
  if (!stored) await recordCreation();
  return saved;
}

async function remove(id: string): Promise<void> {
  const character = await getCharacter(id);
  if (!character) throw new Error('Character not found.');
  cancelInflightTurn(id);
  if (!character.is_default) return deleteCharacter(id);
  // A built-in companion only leaves the home screen, and may be invited again.
  await updateConfig((config) => ({
    ...config,
    added_default_ids: config.added_default_ids.filter((added) => added !== id),
  }));
}
