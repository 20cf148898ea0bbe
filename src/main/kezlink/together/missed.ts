import { onProfileEnd } from '../../service/endings';
import type { RoomSnapshot } from './snapshot';

/** After so long she no longer brings it up. */
const ROOM_NOTE_TTL_MS = 30 * 60_000;

/** A room as she last knew it, and when she missed what became of it. */
export interface Missed {
  room: RoomSnapshot;
  at: number;
}

const missed = new Map<string, Missed>();

// Built-in companions have the same ids in every account.
onProfileEnd('unseen changes of rooms', () => missed.clear());

export function missedBy(characterId: string): Missed | null {
  const kept = missed.get(characterId);
  if (kept && performance.now() - kept.at >= ROOM_NOTE_TTL_MS) missed.delete(characterId);
  return missed.get(characterId) ?? null;
}

/** What she misses already stays: later changes add up from there. */
export function keepMissed(characterId: string, room: RoomSnapshot, at = performance.now()): void {
  if (!missedBy(characterId)) missed.set(characterId, { room, at });
}

export const forgetMissed = (characterId: string): boolean => missed.delete(characterId);

/** Tells it, so that she is told only once. */
export function takeMissed(characterId: string): Missed | null {
  const kept = missedBy(characterId);
  missed.delete(characterId);
  return kept;
}
