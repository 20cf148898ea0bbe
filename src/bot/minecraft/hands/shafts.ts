import type { Block } from 'prismarine-block';
import { Failure } from '../../body';
import { SIDES } from '../legs/moves';
import type { Goal, Move, Vec3 } from '../libraries';
import { gather } from './gather';
import type { Hands } from './hands';

const EARTH = ['dirt'];
const REACH = 3;
const LEAVE_MS = 60_000;

/** Remembers where she digs, and covers holes that somebody could fall into. */
export class Shafts {
  private dug: Vec3[] = [];
  private readonly note = ({ position }: Block) => void this.dug.push(position);

  constructor(private readonly hands: Hands) {
    hands.self.bot.on('diggingCompleted', this.note);
  }

  end(): void {
    this.hands.self.bot.off('diggingCompleted', this.note);
  }

  /** Gets out of the holes and covers them. */
  async cover(signal: AbortSignal): Promise<void> {
    const { self, bag } = this.hands;
    for (const at of this.dug.splice(0).filter((at) => this.isShaft(at))) {
      try {
        await self.legs.go(outside(at), { dig: true, withinMs: LEAVE_MS, signal });
        if (bag.count(EARTH) === 0) await gather({ items: EARTH, count: 1 }, this.hands, signal);
        await self.legs.go(outside(at), { dig: true, withinMs: LEAVE_MS, signal });
        if (this.isShaft(at)) await this.hands.place(at, EARTH, signal);
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
      }
    }
  }

  /** Whether this is the top of a hole, one block wide and at least two deep. */
  private isShaft(at: Vec3): boolean {
    const { bot } = this.hands.self;
    const isSolid = (x: number, y: number, z: number) =>
      bot.blockAt(at.offset(x, y, z), false)?.boundingBox === 'block';
    const isOpen = [-1, 0, 1, 2, 3].every((up) => !isSolid(0, up, 0));
    return isOpen && SIDES.every(([x, z]) => isSolid(x, -1, z) && !isSolid(x, 1, z));
  }
}

/** Returns the goal of standing beside a hole. */
function outside(at: Vec3): Goal {
  const distance = ({ x, z }: Move) => Math.hypot(x - at.x, z - at.z);
  return {
    heuristic: (step) => distance(step) + Math.max(0, at.y + 1 - step.y),
    isEnd: (step) => step.y > at.y && distance(step) >= 1 && distance(step) <= REACH,
    hasChanged: () => false,
    isValid: () => true,
  };
}
