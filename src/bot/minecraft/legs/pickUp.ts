import type { Bot } from 'mineflayer';
import type { Entity } from 'prismarine-entity';
import { pause } from '../../../main/service/pause';
import { droppedItem } from '../droppedItem';
import { type Goal, Vec3 } from '../libraries';
import type { Self } from '../self';
import { byDistance, distanceFrom } from '../sight';
import { walk } from './walk';

/** Items first fall to the ground. */
const FALL_MS = 350;
const WALK_MS = 4000;
/**
 * How long she stands beside an item. Nobody can pick it up for half a second after it fell, or for
 * two after somebody has thrown it. A slow world takes longer.
 */
const PICKED_UP_MS = 6000;
/** The world updates her bag a moment after she has picked something up. */
const BAG_MS = 3000;
const LOOK_MS = 50;
/** How far aside, above and below her feet she can pick items up. */
const REACH = 1.4;
const ABOVE = 1.6;
const BELOW = 0.6;
/** How far from an item she stops. */
const BESIDE = 0.9;
const MAX_DROPS = 24;

interface PickUpOptions {
  signal: AbortSignal;
  /** All items, if omitted. */
  names?: readonly string[];
  within?: number;
}

/**
 * Collects the items around her, the nearest first. Skips those that she can't reach. Resolves once
 * the others are in her bag.
 */
export async function pickUp(
  self: Self,
  { signal, names, within = 7 }: PickUpOptions,
): Promise<void> {
  const { bot, legs } = self;
  const tried = new Set<Entity>();
  const isWanted = (entity: Entity) => {
    const item = droppedItem(entity)?.name;
    return item !== undefined && (!names || names.includes(item));
  };
  let isInBag = true;
  const collected = (collector: Entity) => {
    if (collector === bot.entity) isInBag = false;
  };
  const filled = () => {
    isInBag = true;
  };
  bot.on('playerCollect', collected);
  bot.inventory.on('updateSlot', filled);
  try {
    await pause(FALL_MS, signal);
    while (tried.size < MAX_DROPS) {
      await legs.untilFree(signal);
      const [drop] = Object.values(bot.entities)
        .filter((one) => !tried.has(one) && distanceFrom(bot, one) < within && isWanted(one))
        .sort(byDistance(bot));
      if (!drop) break;
      tried.add(drop);
      await fetch(self, drop, signal);
    }
    for (let ms = 0; ms < BAG_MS && !isInBag; ms += LOOK_MS) await pause(LOOK_MS, signal);
  } finally {
    bot.off('playerCollect', collected);
    bot.inventory.off('updateSlot', filled);
  }
}

/** Goes to an item, and stays until it is gone. */
async function fetch({ bot, legs }: Self, drop: Entity, signal: AbortSignal): Promise<void> {
  const gone = new AbortController();
  const watch = (one: Entity) => {
    if (one === drop) gone.abort();
  };
  const isWithin = (steps: number, { x, y, z }: Pick<Vec3, 'x' | 'y' | 'z'>) => {
    const up = drop.position.y - y;
    const isLevel = up > -BELOW && up < ABOVE;
    return isLevel && Math.hypot(drop.position.x - x, drop.position.z - z) < steps;
  };
  const beside: Goal = {
    heuristic: ({ x, y, z }) => drop.position.distanceTo(new Vec3(x, y, z)),
    isEnd: ({ x, y, z }) => isWithin(BESIDE, { x: x + 0.5, y, z: z + 0.5 }),
    hasChanged: () => false,
    isValid: () => true,
  };
  const options = {
    moves: legs.moves.dig,
    signal: AbortSignal.any([signal, gone.signal]),
    withinMs: WALK_MS,
  };
  bot.on('entityGone', watch);
  try {
    const isHers = () => isWithin(REACH, bot.entity.position) && hasRoomFor(bot, drop);
    do {
      await legs.untilFree(signal);
      await walk(bot, beside, options).catch(() => signal.throwIfAborted());
      for (let ms = 0; ms < PICKED_UP_MS && !gone.signal.aborted && isHers(); ms += LOOK_MS) {
        await pause(LOOK_MS, signal);
      }
      // After a reflex, as when she turned to a speaker, she goes on.
    } while (legs.isReflexRunning && !gone.signal.aborted);
  } finally {
    bot.off('entityGone', watch);
  }
}

function hasRoomFor({ inventory }: Bot, drop: Entity): boolean {
  const item = droppedItem(drop);
  return (
    inventory.emptySlotCount() > 0 ||
    inventory.items().some(({ type, count, stackSize }) => type === item?.type && count < stackSize)
  );
}
