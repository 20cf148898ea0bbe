import type { Box, Point, Polygon } from '#shared/rooms/manifest';
import { corners } from './piece';

/** What all walls and furniture keep to, in every room. */
export const CANVAS: Box = [0, 0, 2560, 1440];
export const VANISHING = { x: 1280, y: 620 };
/**
 * Where she stands. Her bust ends where the room does, or it would look cut off. If she were taller,
 * a wide display would show her smaller, and with her a room that doesn't reach its sides.
 */
export const HER_PLACE = { x: 1280, y: 1440, height: 850 };
/** What the usual figure hides there. */
export const HER_OUTLINE: Polygon = [
  [1010, 740],
  [1550, 740],
  [1550, 1230],
  [1625, 1300],
  [1625, 1440],
  [935, 1440],
  [935, 1300],
  [1010, 1230],
];
/** Nobody would find again what is put behind her. */
export const BEHIND_HER = {
  wall: corners([1100, 700, 360, 300]),
  floor: HER_OUTLINE.map(([x, y]): Point => [x < 1280 ? x - 30 : x + 30, y]),
};
/** Where the wall meets the floor. */
export const FLOOR = 1030;

/** Three by three panes of sun from a window that isn't seen; u and v run from 0 to 1 over them. */
function panes(u: number, v: number, soft: number): number {
  const along = (at: number) => {
    const pane = 3 * at - Math.floor(3 * at);
    const inside = Math.min(pane - 0.05, 0.95 - pane) / soft;
    return at <= 0 || at >= 1 ? 0 : Math.min(Math.max(inside, 0), 1);
  };
  return along(u) * along(v);
}

/** The sun of that window on a wall and the floor before it. */
export function sunThroughPanes(x: number, y: number): number {
  if (y < FLOOR) {
    const u = (x - 1392) / 540;
    return panes(u, (y - 396 - 74 * u) / 500, 0.06);
  }
  const v = (y - 1092) / 262;
  return panes((x - 1010 + 120 * v) / 560, v, 0.09);
}
