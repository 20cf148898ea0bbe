import type { Box } from '#shared/rooms/manifest';
import { LIGHTS, type Scene } from '../light';
import { noise } from '../noise';

/** The far edge of the ground. */
const GRASS = 880;
/** The furthest place for items on the ground. */
export const FIELD = GRASS + 30;
export const FIRE = { x: 800, y: 1252 };
/** The area of the sky and the distant land. The ground covers its lower edge. */
export const OUTLOOK: Box = [0, 0, 2560, 980];
export const LAND: Box = [0, 800, 2560, 640];

export const scene: Scene = {
  canvas: [2560, 1440],
  lights: LIGHTS,
  lamp: FIRE,
  /** Sunlight through the leaves. */
  sun(x, y) {
    const spots = noise(x / 210, y / 44) + 0.4 * noise(x / 80, y / 18);
    return 0.6 * Math.min(Math.max(2.2 * spots - 0.5, 0), 1);
  },
};
