import type { Box } from '#shared/rooms/manifest';
import type { Scene } from '../light';

/** What all walls and furniture of the attic keep to. */
export const CANVAS: Box = [0, 0, 2560, 1440];
export const VANISHING = { x: 1280, y: 620 };
/** Where the wall meets the floor. */
export const FLOOR = 1030;
export const WINDOW: Box = [570, 300, 600, 520];
export const FRAME = 26;
export const SILL = { y: 828, left: 530, right: 1210 };
export const LAMP = { x: 2075, y: 650 };

/** Three by three panes of sun from a window that isn't seen; u and v run from 0 to 1 over them. */
function panes(u: number, v: number, soft: number): number {
  const along = (at: number) => {
    const pane = 3 * at - Math.floor(3 * at);
    const inside = Math.min(pane - 0.05, 0.95 - pane) / soft;
    return at <= 0 || at >= 1 ? 0 : Math.min(Math.max(inside, 0), 1);
  };
  return along(u) * along(v);
}

export const scene: Scene = {
  canvas: [2560, 1440],
  lamp: { ...LAMP, reach: [1300, 1000], adds: [0.56, 0.32, 0.11] },
  sun(x, y) {
    if (y < FLOOR) {
      const u = (x - 1392) / 540;
      return panes(u, (y - 396 - 74 * u) / 500, 0.06);
    }
    const v = (y - 1092) / 262;
    return panes((x - 1010 + 120 * v) / 560, v, 0.09);
  },
};
