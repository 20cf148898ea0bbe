import type { Box } from '#shared/rooms/manifest';
import { LIGHTS, type Scene } from '../light';
import { sunThroughPanes } from '../stage';
import { windowOf } from '../window';

/** The upper edge of the wall, where a strip of light runs. */
export const CEILING = 236;
export const SKIRTING = 985;
export const WINDOW: Box = [500, 306, 610, 450];
export const FRAME = 22;
export const SILL = { y: 776, left: 462, right: 1148 };

export const {
  hole: WINDOW_HOLE,
  blocks: WINDOW_BLOCKS,
  cards: windowCards,
} = windowOf({
  window: WINDOW,
  frame: FRAME,
  sill: SILL,
  bars: { upright: [WINDOW[2] / 3, (2 * WINDOW[2]) / 3] },
});

/** Screens and tubes shine white, unlike warm lamps. At night the ceiling is violet. */
const shining = [1.08, 1.06, 1.1] as const;

export const scene: Scene = {
  canvas: [2560, 1440],
  lights: {
    day: { ...LIGHTS.day, shining },
    dusk: { ...LIGHTS.dusk, shining },
    night: {
      ...LIGHTS.night,
      from: [0.3, -0.95],
      shining,
    },
  },
  lamp: { x: 1280, y: CEILING },
  sun: sunThroughPanes,
};
