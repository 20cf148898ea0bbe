import { isRecord, parseObjectText } from '#shared/json';
import { sanitizeRoomState } from '#shared/rooms/clean';
import type { RoomPack } from '#shared/rooms/pack';
import type { RoomState } from '#shared/rooms/state';
import { useDataStore } from '../stores/dataStore';
import { draftOf, keepDraft } from '../stores/drafts';

const keyOf = (characterId: string) => `${characterId}:room`;

/** Where earlier versions kept an unsaved room. */
const oldKeyOf = (characterId: string) =>
  `kez.roomDraft.v1.${useDataStore.getState().scope}.${characterId}`;

export function keepRoom(characterId: string, room: RoomState | null): void {
  keepDraft(keyOf(characterId), room);
  localStorage.removeItem(oldKeyOf(characterId));
}

/** Returns the unsaved room, adapted to the current packs; `null` if there is none. */
export function keptRoom(characterId: string, packs: readonly RoomPack[]): RoomState | null {
  const draft =
    draftOf(keyOf(characterId)) ??
    parseObjectText(localStorage.getItem(oldKeyOf(characterId)) ?? '');
  if (!isRecord(draft)) return null;
  const pack = packs.find(({ id }) => id === draft.preset);
  return pack ? sanitizeRoomState(pack.manifest, draft) : null;
}
