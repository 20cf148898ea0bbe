import type { Box, Polygon } from '#shared/rooms/manifest';
import { corners } from './piece';

/** The canvas and perspective of every room. */
export const CANVAS: Box = [0, 0, 2560, 1440];
export const VANISHING = { x: 1280, y: 620 };
/**
 * The companion's place. Her portrait ends at the lower edge of the room, or it would look cut off.
 * A larger height would make her smaller on wide displays, and the room too narrow.
 */
export const HER_PLACE = { x: 1280, y: 1440, height: 850 };
/** The area that a standing figure hides, with both elbows out. */
export const HER_OUTLINE: Polygon = [
  [1165, 660],
  [1395, 660],
  [1420, 880],
  [1440, 1050],
  [1370, 1110],
  [1370, 1440],
  [1160, 1440],
  [1160, 1110],
  [1120, 1050],
  [1140, 880],
];
/** Places behind the companion, where users wouldn't find an item again. */
export const BEHIND_HER = {
  wall: corners([1150, 700, 260, 300]),
  floor: corners([1130, 740, 300, 700]),
};
/** The line where the wall meets the floor. */
export const FLOOR = 1030;

/** Returns the light through a window of 3 × 3 panes. `u` and `v` run from 0 to 1 over them. */
function panes(u: number, v: number, soft: number): number {
  const along = (at: number) => {
    const pane = 3 * at - Math.floor(3 * at);
    const inside = Math.min(pane - 0.05, 0.95 - pane) / soft;
    return at <= 0 || at >= 1 ? 0 : Math.min(Math.max(inside, 0), 1);
  };
  return along(u) * along(v);
}

/** Returns the sunlight of such a window on the wall and the floor. */
export function sunThroughPanes(x: number, y: number): number {
  if (y < FLOOR) {
    const u = (x - 1392) / 540;
    return panes(u, (y - 396 - 74 * u) / 500, 0.06);
  }
  const v = (y - 1092) / 262;
  return panes((x - 1010 + 120 * v) / 560, v, 0.09);
}
