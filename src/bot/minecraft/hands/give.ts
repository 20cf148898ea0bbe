import type { Entity } from 'prismarine-entity';
import { pause } from '../../../main/service/pause';
import { Failure } from '../../body';
import { droppedItem } from '../droppedItem';
import { notReached } from '../legs/obstacle';
import type { Self } from '../self';
import { distanceFrom, sees } from '../sight';
import type { Hands } from './hands';
import { amounts } from './itemWords';

const ARM = 3;
const LANDS_MS = 700;
/** The game needs a moment to notice where she looks. */
const TURN_TICKS = 2;
const PICKED_UP_MS = 5000;

/** Stands in front of somebody, with nothing in between. */
async function goUpTo(self: Self, who: Entity, signal: AbortSignal): Promise<void> {
  const { bot, legs } = self;
  for (
    let range = 2;
    range >= 1 && (distanceFrom(bot, who) > ARM || !sees(bot, who));
    range -= 0.5
  ) {
    await legs.near(who.position, range, { signal, approach: true }).catch((error) => {
      throw notReached(error, self, who);
    });
  }
}

interface Gift {
  /** How many of each kind she offers. */
  parts: ReadonlyMap<string, number>;
  /** How many in all. */
  count: number;
  to: string;
}

/**
 * Throws items to somebody, and waits until the other has picked them up. Once they are thrown, it
 * no longer rejects when the signal aborts: the deed would start again and give them twice.
 */
export async function give(
  { parts, count, to }: Gift,
  who: Entity,
  hands: Hands,
  signal: AbortSignal,
): Promise<string> {
  const { self, bag } = hands;
  const { bot } = self;
  await goUpTo(self, who, signal);
  const before = bag.contents;
  const thrown = new Map<string, number>();
  const taken = new Map<string, number>();
  const watch = (collector: Entity, collected: Entity) => {
    const item = collector === who ? droppedItem(collected) : undefined;
    if (item) taken.set(item.name, (taken.get(item.name) ?? 0) + item.count);
  };
  const isTaken = () => [...thrown].every(([name, part]) => (taken.get(name) ?? 0) >= part);
  const waitFor = (ms: number) => pause(ms, signal).catch(() => {});
  bot.on('playerCollect', watch);
  try {
    // Thrown straight ahead, it would fly past somebody this close.
    await bot.lookAt(who.position, true);
    await bot.waitForTicks(TURN_TICKS);
    signal.throwIfAborted();
    let left = count;
    for (const [name, offered] of parts) {
      const part = Math.min(left, offered, bag.count([name]));
      const type = bot.registry.itemsByName[name]?.id;
      if (part === 0 || type === undefined) continue;
      await bot.toss(type, null, part);
      thrown.set(name, part);
      left -= part;
    }
    if (thrown.size === 0) throw new Failure('missing_materials', 'you no longer have that');
    // Step back, or she would pick them up again.
    bot.setControlState('back', true);
    await waitFor(LANDS_MS);
    bot.setControlState('back', false);
    for (let ms = 0; ms < PICKED_UP_MS && !isTaken() && !signal.aborted; ms += 100) {
      await pause(100);
    }
    await waitFor(300);
  } finally {
    bot.off('playerCollect', watch);
  }
  const received = new Map<string, number>();
  const lying = new Map<string, number>();
  const returned = new Map<string, number>();
  for (const [name, part] of thrown) {
    const back = Math.max(0, bag.count([name]) + part - (before.get(name) ?? 0));
    const got = Math.min(taken.get(name) ?? 0, part - back);
    self.kept.borrow(name, back - part);
    if (got > 0) received.set(name, got);
    if (back > 0) returned.set(name, back);
    if (part > got + back) lying.set(name, part - got - back);
  }
  const told = [
    received.size > 0 && `${to} has the ${amounts(received)}`,
    lying.size > 0 && `you threw the ${amounts(lying)} to ${to}'s feet`,
    returned.size > 0 && `${amounts(returned)} came back to you; ${to} has to come closer`,
  ];
  const result = told.filter(Boolean).join(', and ');
  if (returned.size > 0 && !signal.aborted) throw new Failure('partial', result);
  return result;
}
