import type { Bot } from 'mineflayer';
import type { Goal, Move, Vec3 } from '../libraries';

/** The length of a stage. In most worlds, she sees farther. */
const STAGE = 64;
/** If she sees less, a stage ends this far before the land that isn't loaded. */
const MARGIN = 8;
const MIN_STAGE = 24;
/** The distance to earlier stages. Otherwise she would go to and fro in front of a mountain. */
const APART = 32;

export interface Place {
  x: number;
  z: number;
}

const stepsBetween = (one: Place, other: Place) => Math.hypot(one.x - other.x, one.z - other.z);

export const isLoaded = ({ world }: Bot, { x, z }: Place): boolean =>
  world.getColumn(Math.floor(x) >> 4, Math.floor(z) >> 4) != null;

/**
 * The goal of one stage on a long way. A path search ends at the edge of what she sees, where the
 * whole way seems shortest.
 */
export class Stage implements Goal {
  private readonly start: Place;

  constructor(
    private readonly bot: Bot,
    private readonly to: Place,
    /** Where earlier stages began. */
    private readonly before: readonly Vec3[],
  ) {
    this.start = bot.entity.position.clone();
  }

  heuristic = (step: Move): number => {
    const [x, z] = [Math.abs(this.to.x - step.x), Math.abs(this.to.z - step.z)];
    return Math.max(x, z) + Math.min(x, z) * (Math.SQRT2 - 1);
  };

  isEnd = (step: Move): boolean => {
    const steps = stepsBetween(step, this.start);
    return (
      (steps >= STAGE || (steps >= MIN_STAGE && this.isAtEdge(step))) &&
      this.before.every((spot) => stepsBetween(step, spot) >= APART)
    );
  };

  hasChanged = (): boolean => false;
  isValid = (): boolean => true;

  private isAtEdge({ x, z }: Move): boolean {
    return [-MARGIN, MARGIN].some((dx) =>
      [-MARGIN, MARGIN].some((dz) => !isLoaded(this.bot, { x: x + dx, z: z + dz })),
    );
  }
}
