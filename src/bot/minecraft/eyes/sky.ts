import type { Dimension } from '../land/dimension';
import type { Rgb } from './colours';

/** The light of a world, and the colours of its sky. */
export interface Sky {
  /** From 0 at night to 1 by day. */
  daylight: number;
  /** The brightness where the sky can't be seen. */
  least: number;
  above: Rgb;
  horizon: Rgb;
  /** The colour towards the sun: in the west by evening, in the east by morning. */
  glow: Rgb;
  /** The direction of the glow: 1 for east, -1 for west. */
  sunSide: number;
}

const NOON = 6000;
const DAY = 24_000;

const mix = (from: Rgb, to: Rgb, share: number): Rgb => [
  from[0] + (to[0] - from[0]) * share,
  from[1] + (to[1] - from[1]) * share,
  from[2] + (to[2] - from[2]) * share,
];

export function skyOf(dimension: Dimension, timeOfDay: number, isRaining: boolean): Sky {
  if (dimension === 'nether') {
    const haze: Rgb = [84, 26, 22];
    return { daylight: 0, least: 0.75, above: haze, horizon: haze, glow: haze, sunSide: 1 };
  }
  if (dimension === 'end') {
    const dark: Rgb = [28, 20, 38];
    return { daylight: 0, least: 0.8, above: dark, horizon: dark, glow: dark, sunSide: 1 };
  }
  const height = Math.cos(((timeOfDay - NOON) / DAY) * 2 * Math.PI);
  const daylight = Math.min(1, Math.max(0, height * 2.5 + 0.5));
  const horizon = mix([44, 52, 86], isRaining ? [140, 146, 154] : [188, 216, 244], daylight);
  const dusk = isRaining ? 0 : Math.max(0, 1 - Math.abs(height) * 4);
  return {
    daylight: isRaining ? daylight * 0.75 : daylight,
    // Keep it this bright, or she would see nothing at night.
    least: 0.45,
    above: mix([14, 18, 42], isRaining ? [112, 120, 132] : [92, 150, 232], daylight),
    horizon,
    glow: mix(horizon, [244, 140, 70], dusk),
    sunSide: timeOfDay > NOON && timeOfDay < 18_000 ? -1 : 1,
  };
}

/** Returns the colour of the sky in this direction. */
export function colourOfSky(sky: Sky, x: number, y: number, z: number): Rgb {
  const towards = Math.max(0, (x * sky.sunSide) / (Math.hypot(x, z) || 1));
  const low = mix(sky.horizon, sky.glow, towards ** 2);
  return mix(low, sky.above, Math.min(1, Math.max(0, y * 1.8)));
}
