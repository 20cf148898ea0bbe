import { Failure } from '../../body';
import { plain } from '../land/blocks';
import { pickUp } from '../legs/pickUp';
import type { Vec3 } from '../libraries';
import type { Gathering } from './gather';
import type { Hands } from './hands';
import { amount } from './itemWords';
import { sourceOf } from './sources';

/** The length of the corridor, once she is deep enough. */
const CORRIDOR = 90;
/** How far away she starts again if all four directions are blocked. */
const ASIDE = 7;
const MAX_STARTS = 4;
const TORCH_EVERY = 9;
const SIGHT = 4.5;
const STEP_MS = 4000;
const MOVE_MS = 20_000;
const LEAVE_GARDEN_STEPS = 26;
/** How far she goes back to a mine, not counting its depth. */
const MINE_STEPS = 80;
const BACK_MS = 120_000;

const WAYS = [
  [1, 0],
  [0, 1],
  [-1, 0],
  [0, -1],
] as const;

/** The height with the most ore, before the world grew deeper and since then. */
const DEPTHS: Record<string, [before: number, since: number]> = {
  diamond: [11, -55],
  redstone: [11, -55],
  raw_gold: [25, -16],
  gold_ore: [25, -16],
  lapis_lazuli: [15, 0],
  emerald: [11, 60],
};
const SHALLOW = 14;

/** Where she dug last, for what, and in which direction. Other ore lies at other depths. */
const mines = new WeakMap<Hands, { name: string; end: Vec3; direction: number }>();

/**
 * Digs for ore that isn't in sight: stairs down, then a corridor. Takes the ore that appears in the
 * walls.
 */
export async function tunnel(
  { items, count }: Gathering,
  hands: Hands,
  signal: AbortSignal,
): Promise<void> {
  const { self, bag } = hands;
  const { bot, land, legs } = self;
  const [name = ''] = items;
  const blocks = sourceOf(bot.registry, name)?.names ?? [];
  const types = blocks.flatMap((block) => bot.registry.blocksByName[block]?.id ?? []);
  const tools = bot.registry.blocksByName[blocks[0] ?? '']?.harvestTools;
  const mine = await returnToMine(name, hands, signal);
  if (!mine) await leaveGardens(hands, signal);
  const gained = bag.countGains(items);
  const level = levelFor(name, hands);
  let direction = mine?.direction ?? Math.floor(Math.random() * WAYS.length);
  let blocked = 0;
  let starts = 1;
  let why = '';
  for (let steps = 0; steps < CORRIDOR; ) {
    if (blocked === WAYS.length) {
      if (starts++ === MAX_STARTS) {
        mines.delete(hands);
        throw new Failure('no_path', `you can't dig on there: ${why}`);
      }
      await moveOn(direction, hands, signal);
      blocked = 0;
    }
    const got = gained();
    if (got >= count) return;
    if (tools && !bag.items.some(({ type }) => tools[type])) return;
    await legs.untilFree(signal);
    const here = bot.entity.position.floored();
    mines.set(hands, { name, end: here, direction });
    const isDeep = here.y <= level;
    self.progress = () =>
      isDeep
        ? `${got} of ${amount(count, name)}, digging along`
        : `digging stairs, ${here.y - level} steps to go`;
    const [x, z] = WAYS[direction % WAYS.length] ?? [1, 0];
    try {
      await digOn(here, here.offset(x, isDeep ? 0 : -1, z), hands, signal);
      blocked = 0;
      if (isDeep) steps++;
      if (here.y % TORCH_EVERY === 0 || steps % TORCH_EVERY === TORCH_EVERY - 1) {
        await light(here, hands, signal);
      }
      for (const at of land.find(types, SIGHT, 6, (at) => !hands.isHot(at))) {
        const block = bot.blockAt(at);
        if (!block || !bot.canSeeBlock(block)) continue;
        await hands.mine(at, signal);
        await pickUp(self, { names: items, within: 5, signal });
      }
    } catch (error) {
      if (!(error instanceof Failure)) throw error;
      why = error.message;
      direction++;
      blocked++;
    }
  }
  mines.delete(hands);
  const got = gained();
  const found = got > 0 ? `only ${amount(got, name)}` : `no ${plain(name)}`;
  throw new Failure(got > 0 ? 'partial' : 'target_not_found', `you dug a mine and found ${found}`);
}

/** Goes back to the mine where she was interrupted. Returns `undefined` if there is none nearby. */
async function returnToMine(name: string, hands: Hands, signal: AbortSignal) {
  const { bot, legs } = hands.self;
  const mine = mines.get(hands);
  if (mine?.name !== name) return undefined;
  const { x, z } = mine.end.minus(bot.entity.position);
  if (Math.hypot(x, z) > MINE_STEPS) return undefined;
  try {
    await legs.near(mine.end, 1, { signal, withinMs: BACK_MS });
    return mine;
  } catch (error) {
    if (!(error instanceof Failure)) throw error;
    return undefined;
  }
}

function levelFor(name: string, { self: { bot } }: Hands): number {
  const isDeepWorld = ((bot.game as { minY?: number }).minY ?? 0) < 0;
  const level = DEPTHS[name]?.[isDeepWorld ? 1 : 0];
  return level ?? Math.max(SHALLOW, Math.min(40, Math.floor(bot.entity.position.y) - SHALLOW));
}

/** Digs the space for one step, and takes it. */
async function digOn(here: Vec3, next: Vec3, hands: Hands, signal: AbortSignal): Promise<void> {
  const { bot, legs } = hands.self;
  if (bot.blockAt(next.offset(0, -1, 0))?.boundingBox !== 'block') {
    throw new Failure('no_path', 'there is a hole');
  }
  for (const up of next.y < here.y ? [2, 1, 0] : [1, 0]) {
    const at = next.offset(0, up, 0);
    if (/water|lava/.test(bot.blockAt(at)?.name ?? '')) throw new Failure('refused', 'it is wet');
    await hands.dig(at, signal);
  }
  await legs.near(next, 0, { withinMs: STEP_MS, signal });
}

/** Moves to where digging may be easier, through whatever is in between. */
async function moveOn(direction: number, hands: Hands, signal: AbortSignal): Promise<void> {
  const { bot, legs } = hands.self;
  const [x, z] = WAYS[direction % WAYS.length] ?? [1, 0];
  const aside = bot.entity.position.offset(x * ASIDE, 0, z * ASIDE);
  await legs.near(aside, 2, { dig: true, withinMs: MOVE_MS, signal }).catch((error) => {
    if (!(error instanceof Failure)) throw error;
  });
}

async function light(at: Vec3, hands: Hands, signal: AbortSignal): Promise<void> {
  if (hands.bag.count(['torch']) === 0) return;
  await hands.place(at, ['torch'], signal).catch((error) => {
    if (!(error instanceof Failure)) throw error;
  });
}

/** Leaves the gardens first: nobody wants a mine below the house. */
async function leaveGardens(hands: Hands, signal: AbortSignal): Promise<void> {
  const { self, outskirts } = hands;
  const { homes } = outskirts;
  const [first] = homes;
  if (!first) return;
  const middle = homes.reduce((sum, home) => sum.plus(home)).scaled(1 / homes.length);
  for (let turn = 0; turn < 8 && !outskirts.has(self.bot.entity.position); turn++) {
    const { x, z } = self.bot.entity.position;
    const angle = Math.atan2(z - middle.z, x - middle.x) + (turn % 2 ? turn : -turn) * 0.5;
    const away = {
      x: x + Math.cos(angle) * LEAVE_GARDEN_STEPS,
      z: z + Math.sin(angle) * LEAVE_GARDEN_STEPS,
    };
    await self.legs.near(away, 3, { withinMs: 40_000, signal }).catch((error) => {
      if (!(error instanceof Failure)) throw error;
    });
  }
}
