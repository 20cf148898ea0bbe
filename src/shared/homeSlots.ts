import type { Character } from './character';

/** Whether a companion uses a home slot. The user's own always do, others once they were added. */
export function countsAsHomeSlot(
  c: Pick<Character, 'id' | 'is_default' | 'owner'>,
  {
    currentUserId,
    addedDefaultIds,
    addedWorldIds,
  }: {
    currentUserId: string | null;
    addedDefaultIds: ReadonlySet<string>;
    addedWorldIds: ReadonlySet<string>;
  },
): boolean {
  if (c.is_default) return addedDefaultIds.has(c.id);
  const own = !c.owner || c.owner === currentUserId;
  return own || addedWorldIds.has(c.id);
}
