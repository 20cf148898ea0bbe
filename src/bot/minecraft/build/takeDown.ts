import { Failure } from '../../body';
import type { Hands } from '../hands/hands';
import { WOODEN, type Workshop } from '../hands/obtain';
import type { Wish } from '../hands/plan';
import { Vec3 } from '../libraries';
import { Scaffold, scaffoldFor } from './scaffold';
import { takeAway } from './takeAway';
import type { Work } from './works';

/** How many of the lowest layers she may take first. A fall from this height doesn't hurt her. */
const LOW = 3;
/** Enough for a table, sticks and a tool. */
const WOOD_FOR_TOOL = 9;

/**
 * Removes a building of hers and collects its blocks. Its lowest blocks become the tool and
 * the scaffold for the rest. Returns how many blocks are left.
 */
export async function takeDown(
  work: Work,
  hands: Hands,
  workshop: Workshop,
  signal: AbortSignal,
): Promise<number> {
  const { bot, claims } = hands.self;
  const corner = new Vec3(...work.corner);
  const blocks = work.plan.cells
    .map(({ x, y, z }) => corner.offset(x, y, z))
    .filter((at) => claims.isHers(at));
  const nameOf = (at: Vec3) => bot.blockAt(at)?.name ?? '';
  const kinds = blocks.map(nameOf);
  const wood = [...new Set(kinds.filter((name) => WOODEN.test(name)))];
  const isPart = (at: Vec3) => blocks.some((other) => other.equals(at));
  const scaffold = new Scaffold(hands, work, isPart, wood);
  const take = async (due: readonly Vec3[]) => {
    const left = await scaffold.during(() => takeAway(due, hands, signal));
    await scaffold.takeDown(signal, kinds);
    return left;
  };
  const get = async (wish: Wish, material: readonly string[], needed: number) => {
    if (hands.bag.count(wish.items) >= wish.count) return;
    const low = blocks.filter((at) => at.y < corner.y + LOW && material.includes(nameOf(at)));
    if (low.length > 0) await take(low.slice(0, needed));
    await workshop.obtain([wish], signal).catch((error) => {
      // She does what she can without it.
      if (!(error instanceof Failure)) throw error;
    });
  };
  try {
    const tools = workshop.toolsFor(kinds);
    if (tools.length > 0) await get({ items: tools, count: 1 }, wood, WOOD_FOR_TOOL);
    let left = blocks.length;
    // Repeat this while it makes progress: she may run out of earth for the scaffold.
    for (let before = Infinity; left > 0 && left < before; ) {
      before = left;
      const top = Math.max(...blocks.filter((at) => claims.isHers(at)).map(({ y }) => y));
      for (const wish of scaffoldFor(top + 1 - corner.y, hands, wood)) {
        await get(wish, wish.items, wish.count);
      }
      left = await take(blocks);
    }
    return left;
  } finally {
    scaffold.end();
  }
}
