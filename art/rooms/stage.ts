import type { Box, Polygon } from '#shared/rooms/manifest';
import { corners } from './piece';

/** What all walls and furniture keep to, in every room. */
export const CANVAS: Box = [0, 0, 2560, 1440];
export const VANISHING = { x: 1280, y: 620 };
/**
 * Where she stands. Her bust ends where the room does, or it would look cut off. If she were taller,
 * a wide display would show her smaller, and with her a room that doesn't reach its sides.
 */
export const HER_PLACE = { x: 1280, y: 1440, height: 850 };
/** What somebody from head to boots hides there, with both elbows out. */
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
/** Nobody would find again what is put behind her. */
export const BEHIND_HER = {
  wall: corners([1150, 700, 260, 300]),
  floor: corners([1130, 740, 300, 700]),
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
