import { Failure } from '../../body';
import type { Hands } from '../hands/hands';
import { reach } from '../hands/reach';
import { isAir } from '../land/blocks';
import type { Vec3 } from '../libraries';

const ROUNDS = 3;
/** How many blocks above her feet she reaches from anywhere. */
const ABOVE = 3;
const BESIDE = 2;

/** Breaks blocks of hers from the top down. Returns how many are left. */
export async function takeAway(
  blocks: readonly Vec3[],
  hands: Hands,
  signal: AbortSignal,
): Promise<number> {
  const { self } = hands;
  const nameOf = (at: Vec3) => self.bot.blockAt(at)?.name ?? 'air';
  const standing = () => blocks.filter((at) => self.claims.isHers(at) && !isAir(nameOf(at)));
  // This number can grow: she may stack up more earth to reach high blocks.
  self.progress = () => `${standing().length} blocks left to take away`;
  // Repeat this, because the world may put back a block that seemed to be gone.
  for (let round = 0, before = Infinity; round < ROUNDS && standing().length < before; round++) {
    before = standing().length;
    const tried = new Set<string>();
    let isTooHigh = false;
    for (;;) {
      const left = standing().filter((at) => !tried.has(`${at}`));
      const at = next(isTooHigh ? left.filter(hands.reaches) : left, hands);
      if (!at) break;
      tried.add(`${at}`);
      try {
        if (!hands.reaches(at) || self.legs.isHanging) {
          await reach(at, hands, signal, { others: around(at, left), mustStand: true });
        }
        await hands.dig(at, signal, { isAllowed: true });
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
        isTooHigh = true;
      }
    }
  }
  return standing().length;
}

/** Returns the blocks beside one, which she should reach from the same place. */
const around = ({ x, y, z }: Vec3, blocks: readonly Vec3[]): Vec3[] =>
  blocks.filter((at) => at.y === y && Math.max(Math.abs(at.x - x), Math.abs(at.z - z)) <= BESIDE);

/** Returns the highest block, or the nearest of several. The one that she stands on comes last. */
function next(blocks: readonly Vec3[], { self: { bot } }: Hands): Vec3 | undefined {
  const { position } = bot.entity;
  const { x, y, z } = position.floored();
  // Start at a ladder's lower end: digging takes five times as long while she hangs on it.
  const rungs = blocks.filter((at) => bot.blockAt(at)?.name === 'ladder' && at.y <= y + ABOVE);
  if (rungs.length > 0) return rungs.reduce((low, at) => (at.y < low.y ? at : low));
  const distance = (at: Vec3) => (at.x === x && at.z === z ? Infinity : at.distanceTo(position));
  const isBefore = (one: Vec3, other: Vec3) =>
    one.y === other.y ? distance(one) < distance(other) : one.y > other.y;
  const [first, ...others] = blocks;
  return first && others.reduce((best, at) => (isBefore(at, best) ? at : best), first);
}
