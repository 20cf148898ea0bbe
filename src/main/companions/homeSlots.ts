import { countsAsHomeSlot, MAX_COMPANION_SLOTS } from '#shared/homeSlots';
import { loadConfig } from '../config/store';
import { currentUserId } from '../profile/scope';
import { listCharacters } from './characters';

export const SLOT_LIMIT_REACHED_MESSAGE = `You can only have ${MAX_COMPANION_SLOTS} companions. Remove one to make room.`;

/** Whether every place on the home screen is taken. */
export async function libraryIsFull(): Promise<boolean> {
  const [config, characters] = await Promise.all([loadConfig(), listCharacters()]);
  const owned = {
    currentUserId: currentUserId(),
    addedDefaultIds: new Set(config.added_default_ids),
    addedWorldIds: new Set(config.added_world_ids),
  };
  const taken = characters.filter((character) => countsAsHomeSlot(character, owned));
  return taken.length >= MAX_COMPANION_SLOTS;
}
