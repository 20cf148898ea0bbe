import { Failure } from '../../body';
import type { Hands } from '../hands/hands';
import { reach } from '../hands/reach';
import { pickUp } from '../legs/pickUp';
import type { Vec3 } from '../libraries';

const ROUNDS = 3;

/** Breaks blocks of hers from the top down, and collects them. Tells how many are left. */
export async function takeAway(
  blocks: readonly Vec3[],
  hands: Hands,
  signal: AbortSignal,
): Promise<number> {
  const { self } = hands;
  const standing = () =>
    blocks
      .filter((at) => self.bot.blockAt(at)?.boundingBox === 'block')
      .sort((one, other) => other.y - one.y);
  const total = standing().length;
  const names = standing().map((at) => self.bot.blockAt(at)?.name ?? '');
  // The world may put a block back that seemed to be gone.
  for (let round = 0; round < ROUNDS && standing().length > 0; round++) {
    const left = new Set(standing().map(String));
    while (left.size > 0) {
      self.progress = () => `${total - left.size} of ${total} blocks taken away`;
      const there = standing().filter((at) => left.has(`${at}`));
      // First what she stands on, which brings her down.
      const { x, z } = self.bot.entity.position.floored();
      const at = there.find((at) => at.x === x && at.z === z) ?? there[0];
      if (!at) break;
      left.delete(`${at}`);
      try {
        if (!hands.reaches(at)) await reach(at, hands, signal);
        await hands.dig(at, signal, { isAllowed: true });
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
      }
    }
    await pickUp(self, { names, within: 10, signal });
  }
  return standing().length;
}
