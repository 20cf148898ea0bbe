/*
 * Sets up a dusk scene for the renderer, with two cameras to view it. `duskScene` builds the
 * valley anew at each call and places the people, torches and lamps in its coordinates. The flame
 * of a torch glows but lights nothing around it; that is the work of the lamp at the same x and z,
 * so move both together.
 */
import { noise } from '../rooms/noise';
import { figure, torch } from './figures';
import type { Camera, Scene } from './trace';
import { buildValley } from './valley';
import { type Light, lightOf } from './world';

const HIGH = lightOf('#39427c');
const LOW = lightOf('#d98f86');
const CLOUD = lightOf('#c99aa4');
const LAMPLIGHT: Light = [3, 1.7, 0.66];

const between = (low: Light, high: Light, share: number): Light =>
  low.map((part, i) => part + ((high[i] as number) - part) * share) as never;

/** The sky, whose clouds are square too. */
function sky([x, up, z]: readonly [number, number, number]): Light {
  // The gradient ends low in the sky: an `up` of 0.25 gives 0.25 ** 0.6 * 2.3, about 1, so above
  // that the clear sky is plain `HIGH`.
  const clear = between(LOW, HIGH, Math.min(1, Math.max(0, up) ** 0.6 * 2.3));
  if (up < 0.06) return clear;
  // Dividing by `up` projects the ray onto a flat ceiling, so the squares shrink towards the
  // horizon. The return above keeps `up` from being zero or negative here.
  const [across, away] = [Math.floor((3.2 * x) / up), Math.floor((1.6 * z) / up)];
  return noise(across / 3 + 9, away / 3) > 0.42 ? between(clear, CLOUD, 0.45) : clear;
}

export function duskScene(): Scene {
  return {
    world: buildValley(),
    boxes: [
      ...figure([64.6, 13, 20.4], 0.3, {
        hair: '#6b4128',
        skin: '#e8b48c',
        shirt: '#5f8fd0',
        trousers: '#3b4a7a',
      }),
      ...figure(
        [66.3, 13, 20.2],
        -0.3,
        { hair: '#1d1a1e', skin: '#b98258', shirt: '#b23b34', trousers: '#2c2a33' },
        { stride: -0.35, lift: -0.9 },
      ),
      ...torch([56.5, 13, 28.5]),
      ...torch([71.5, 13, 27]),
    ],
    lamps: [
      { at: [64, 15.5, 29.3], colour: LAMPLIGHT, reach: 3.6 },
      { at: [56.5, 14.1, 28.5], colour: LAMPLIGHT, reach: 1.9 },
      { at: [71.5, 14.1, 27], colour: LAMPLIGHT, reach: 1.9 },
    ],
    sun: [0.86, 0.3, -0.41],
    sunlight: [0.85, 0.42, 0.24],
    skylight: [0.24, 0.27, 0.46],
    sky,
    sight: 165,
  };
}

/** A wide view over the lake. Text is readable on its calm surface. */
export const WIDE: Camera = { from: [54, 20.5, -3], to: [55, 17.6, 31], width: 1.4 };
/** A view of the house, with two people in front of it. */
export const NEAR: Camera = { from: [62, 17.5, 6], to: [64.6, 16.4, 31], width: 0.92 };
