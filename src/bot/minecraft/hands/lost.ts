import type { Entity } from 'prismarine-entity';
import { Failure } from '../../body';
import { droppedItem } from '../droppedItem';
import { pickUp } from '../legs/pickUp';
import type { Self } from '../self';
import { byDistance, distanceFrom, sees } from '../sight';
import type { Hands } from './hands';
import type { Wish } from './plan';

const SIGHT = 24;
const WALK_MS = 20_000;
/** Items this close to a player count as theirs, not as lost or thrown. */
const BESIDE = 1.5;

/** Returns the items that lie on the ground in her sight, the nearest first. */
export function lostItems({ bot, company }: Self): { name: string; drop: Entity }[] {
  const isLost = (drop: Entity) =>
    !company.others.some(([, { position }]) => position.distanceTo(drop.position) < BESIDE);
  return Object.values(bot.entities)
    .filter((one) => distanceFrom(bot, one) < SIGHT)
    .sort(byDistance(bot))
    .flatMap((drop) => {
      const name = droppedItem(drop)?.name;
      return name && isLost(drop) && sees(bot, { ...drop, height: 0.5 }) ? [{ name, drop }] : [];
    });
}

/**
 * Picks up what lies in sight: everything, or what is wished for. It still belongs to whoever lost
 * it. Adds to `found` how many of each item she has got, also if she is interrupted.
 */
export async function fetchLost(
  { self, bag }: Hands,
  signal: AbortSignal,
  { wish, found = new Map() }: { wish?: Wish; found?: Map<string, number> } = {},
): Promise<void> {
  const { kept } = self;
  const before = bag.contents;
  const borrowed = new Map(kept.borrowed);
  const tried = new Set<Entity>();
  try {
    while (!wish || bag.count(wish.items) < wish.count) {
      await self.legs.untilFree(signal);
      const next = lostItems(self).find(
        ({ name, drop }) => !tried.has(drop) && (!wish || wish.items.includes(name)),
      );
      if (!next) break;
      const { name, drop } = next;
      tried.add(drop);
      try {
        await self.legs.near(drop.position, 2, { signal, withinMs: WALK_MS });
        await pickUp(self, { signal, names: [name], within: 4 });
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
      }
    }
  } finally {
    for (const [name, count] of bag.contents) {
      const gained = count - (before.get(name) ?? 0);
      if (gained <= 0) continue;
      kept.entrusted.add(name);
      const noted = (kept.borrowed.get(name) ?? 0) - (borrowed.get(name) ?? 0);
      kept.borrow(name, gained - noted);
      found.set(name, (found.get(name) ?? 0) + gained);
    }
  }
}
