import type { Polygon, RoomManifest } from '#shared/rooms/manifest';
import { corners } from './piece';
import { FLOOR } from './stage';

// Where furniture lets things stand. What stands on the floor is drawn in front of all furniture.

type Top = NonNullable<RoomManifest['components'][number]['surfaceTops']>[number];

/**
 * What is small may lie on the floor too, before all furniture. Every room has a chair, and that is
 * drawn over the rest, so these places are told with it.
 */
export const FRONT_FLOOR = [corners([350, 1340, 570, 96]), corners([1640, 1340, 570, 96])];

/** How far beside a piece an item at the wall has its middle, so that it doesn't hang before it. */
const BESIDE = 70;

/** The floor that a piece hides: from its feet up to the wall, or to its own top. */
export const hiddenFloor = (
  left: number,
  right: number,
  feet: number,
  top = FLOOR + 6,
): Polygon => [
  [left - BESIDE, top],
  [right + BESIDE, top],
  [right, feet],
  [left, feet],
];

type Edge = readonly [left: number, right: number, y: number];

interface Soft {
  /** Where things can touch it. */
  back: Edge;
  front: Edge;
  /** How far down its front hides them. */
  below: number;
  /** What stands before its ends, as armrests do: their outer edges, and how high they are. */
  ends?: Edge;
  sink?: number;
}

/** How far behind its front things stay, and how far that is cut below it: else they look sawn off. */
const [BEHIND, UNDER] = [6, 8];

/** What things sink into. */
export function softTop({ back, front, below, ends, sink = 10 }: Soft): Top {
  const [left, right] = front;
  const y = front[2] + UNDER;
  const [outerLeft, outerRight, top] = ends ?? front;
  return {
    area: [
      [back[0], back[2]],
      [back[1], back[2]],
      [right, front[2] - BEHIND],
      [left, front[2] - BEHIND],
    ],
    lip: [
      [outerLeft, top],
      [left, top],
      [left, y],
      [right, y],
      [right, top],
      [outerRight, top],
      [outerRight, below],
      [outerLeft, below],
    ],
    sink,
  };
}
