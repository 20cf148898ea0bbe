import type { PlacedItem } from '#shared/rooms/state';

type Items = readonly PlacedItem[];

/**
 * Returns the new index of an item after a change. Returns `null` if it can't be found: an undo,
 * the companion or another window may have reordered the list.
 */
export function followItem(before: Items, after: Items, index: number): number | null {
  const item = before[index];
  if (!item) return null;
  const kept = after.indexOf(item);
  if (kept >= 0) return kept;
  const isSameList = before.length === after.length && after[index]?.id === item.id;
  return isSameList ? index : null;
}
