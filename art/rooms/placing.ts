import type { Polygon, RoomManifest } from '#shared/rooms/manifest';
import { corners } from './piece';
import { FLOOR } from './stage';

// Describes where furniture has room for items. Items on the floor are drawn in front of all
// furniture.

type Top = NonNullable<RoomManifest['components'][number]['surfaceTops']>[number];

/**
 * The floor in front of the furniture, for small items. Declared with the chair, because every room
 * has one and it is drawn over the rest.
 */
export const FRONT_FLOOR = [corners([350, 1340, 570, 96]), corners([1640, 1340, 570, 96])];

/** How far beside a piece wall items must be, so that they don't cover it. */
const BESIDE = 70;

/** Returns the floor that a piece hides: from its feet up to the wall, or to its own top. */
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

interface SoftSurface {
  /** The far edge of the area for items. */
  back: Edge;
  front: Edge;
  /** The lower end of the front, which hides sunken items. */
  below: number;
  /** Armrests or similar at both ends, by their outer edges and height. */
  ends?: Edge;
  sink?: number;
}

/**
 * How far items are behind the front edge, and how far below it they are cut off. Cut at the edge,
 * they would look sawn off.
 */
const [BEHIND, UNDER] = [6, 8];

/** Describes a soft surface, into which items sink. */
export function softTop({ back, front, below, ends, sink = 10 }: SoftSurface): Top {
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
