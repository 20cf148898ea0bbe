import type { PlacedItem } from '#shared/rooms/state';

type Items = readonly PlacedItem[];

/**
 * Where an item of a room is after a change, or null if nobody can tell: an undo, her edits or
 * another window may have moved it in the list.
 */
export function followItem(before: Items, after: Items, index: number): number | null {
  const item = before[index];
  if (!item) return null;
  const kept = after.indexOf(item);
  if (kept >= 0) return kept;
  const isSameList = before.length === after.length && after[index]?.id === item.id;
  return isSameList ? index : null;
}
