import type { Entity } from 'prismarine-entity';
import { pause } from '../../../main/service/pause';
import { droppedItem } from '../droppedItem';
import { goals } from '../libraries';
import type { Self } from '../self';
import { byDistance, distanceFrom } from '../sight';
import { walk } from './walk';

/** Items can't be picked up right after they fall. */
const FALL_MS = 350;
const DROP_MS = 4000;
/** For two seconds, nobody can pick up what somebody has thrown. */
export const THROWN_MS = 2000;
const MAX_DROPS = 24;

interface PickUpOptions {
  signal: AbortSignal;
  /** All items, if omitted. */
  names?: readonly string[];
  within?: number;
  /** How long she stands beside an item. */
  waitMs?: number;
}

/** Collects the items around her, the nearest first. Skips those that she can't reach. */
export async function pickUp(
  self: Self,
  { signal, names, within = 7, waitMs = 250 }: PickUpOptions,
): Promise<void> {
  const { bot, legs } = self;
  const tried = new Set<Entity>();
  const isWanted = (entity: Entity) => {
    const item = droppedItem(entity)?.name;
    return item !== undefined && (!names || names.includes(item));
  };
  await pause(FALL_MS, signal);
  while (tried.size < MAX_DROPS) {
    await legs.untilFree(signal);
    const [drop] = Object.values(bot.entities)
      .filter((one) => !tried.has(one) && distanceFrom(bot, one) < within && isWanted(one))
      .sort(byDistance(bot));
    if (!drop) return;
    tried.add(drop);
    const { x, y, z } = drop.position.floored();
    const there = new goals.GoalNear(x, y, z, 0.9);
    const gone = new AbortController();
    const end = () => gone.abort();
    const watch = (one: Entity) => {
      if (one === drop) end();
    };
    signal.addEventListener('abort', end);
    bot.on('entityGone', watch);
    try {
      const options = { moves: legs.moves.dig, signal: gone.signal, withinMs: DROP_MS };
      await walk(bot, there, options).catch(() => {});
      // Near an item, she gets it a moment later.
      for (let ms = 0; ms < waitMs && bot.entities[drop.id] === drop; ms += 50)
        await pause(50, gone.signal).catch(() => {});
    } finally {
      signal.removeEventListener('abort', end);
      bot.off('entityGone', watch);
    }
    signal.throwIfAborted();
  }
}
