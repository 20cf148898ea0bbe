import { parseObjectText } from '#shared/json';
import { sanitizeRoomState } from '#shared/rooms/clean';
import type { RoomPack } from '#shared/rooms/pack';
import type { RoomState } from '#shared/rooms/state';
import { useDataStore } from '../stores/dataStore';

// Unsaved changes are stored, and found again even after a restart.

const keyOf = (characterId: string) =>
  `kez.roomDraft.v1.${useDataStore.getState().scope}.${characterId}`;

export function keepDraft(characterId: string, room: RoomState | null): void {
  const key = keyOf(characterId);
  if (room) localStorage.setItem(key, JSON.stringify(room));
  else localStorage.removeItem(key);
}

/** Returns the unsaved room, adapted to the current packs; `null` if there is none. */
export function keptDraft(characterId: string, packs: readonly RoomPack[]): RoomState | null {
  const draft = parseObjectText(localStorage.getItem(keyOf(characterId)) ?? '');
  const pack = packs.find(({ id }) => id === draft?.preset);
  return draft && pack ? sanitizeRoomState(pack.manifest, draft) : null;
}
