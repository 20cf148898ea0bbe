import { parseObjectText } from '#shared/json';
import { sanitizeRoomState } from '#shared/rooms/clean';
import type { RoomPack } from '#shared/rooms/pack';
import type { RoomState } from '#shared/rooms/state';
import { useDataStore } from '../stores/dataStore';

// What is unsaved when the window closes is found again, even by another run of the program.

const keyOf = (characterId: string) =>
  `kez.roomDraft.v1.${useDataStore.getState().scope}.${characterId}`;

export function keepDraft(characterId: string, room: RoomState | null): void {
  const key = keyOf(characterId);
  if (room) localStorage.setItem(key, JSON.stringify(room));
  else localStorage.removeItem(key);
}

/** Null if nothing is unsaved; the packs may have changed since. */
export function keptDraft(characterId: string, packs: readonly RoomPack[]): RoomState | null {
  const draft = parseObjectText(localStorage.getItem(keyOf(characterId)) ?? '');
  const pack = packs.find(({ id }) => id === draft?.preset);
  return draft && pack ? sanitizeRoomState(pack.manifest, draft) : null;
}
