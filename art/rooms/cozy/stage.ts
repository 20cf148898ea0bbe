import type { Box } from '#shared/rooms/manifest';
import { LIGHTS, type Scene } from '../light';
import { sunThroughPanes } from '../stage';

/** The attic's window, its frame and its sill. */
export const WINDOW: Box = [570, 300, 600, 520];
export const FRAME = 26;
export const SILL = { y: 828, left: 530, right: 1210 };
/** The edge of the roof on the left, with room for the curtains. */
export const SLOPE = { top: [690, 0], foot: [0, 593] } as const;
export const LAMP = { x: 2075, y: 650 };

export const scene: Scene = {
  canvas: [2560, 1440],
  lights: LIGHTS,
  lamp: LAMP,
  sun: sunThroughPanes,
};
