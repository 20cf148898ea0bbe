import { onProfileEnd } from '../../service/endings';
import type { RoomSnapshot } from './snapshot';

/** After this time, the companion no longer mentions the changes. */
const ROOM_NOTE_TTL_MS = 30 * 60_000;

/** The room as the companion last knew it, and when she missed a change. */
export interface Missed {
  room: RoomSnapshot;
  at: number;
}

const missed = new Map<string, Missed>();

// Clear them, because built-in companions have the same ids in every account.
onProfileEnd('unseen changes of rooms', () => missed.clear());

export function missedBy(characterId: string): Missed | null {
  const kept = missed.get(characterId);
  if (kept && performance.now() - kept.at >= ROOM_NOTE_TTL_MS) missed.delete(characterId);
  return missed.get(characterId) ?? null;
}

/**
 * Notes the room before a change that the companion missed. An earlier note stays, so that changes
 * add up.
 */
export function keepMissed(characterId: string, room: RoomSnapshot, at = performance.now()): void {
  if (!missedBy(characterId)) missed.set(characterId, { room, at });
}

export const forgetMissed = (characterId: string): boolean => missed.delete(characterId);

/** Returns what the companion missed and deletes it, so that she is told only once. */
export function takeMissed(characterId: string): Missed | null {
  const kept = missedBy(characterId);
  missed.delete(characterId);
  return kept;
}
