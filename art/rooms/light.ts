import type { RoomTime } from '#shared/rooms/names';

type Channels = readonly [red: number, green: number, blue: number];

export interface Light {
  shade: Channels;
  middle: Channels;
  key: Channels;
  /** The colour of a shadow that is thrown on something else. */
  cast: Channels;
  /** The side that the sun is on. */
  from?: readonly [x: number, y: number];
  /** How much brighter the sun makes what it falls on. */
  sun: number;
  /** What is added for small things, so that one sees them wherever they stand. */
  small: Channels;
  /** What a thing shines like that is a light itself. */
  shining: Channels;
}

const LEFT = [-0.75, -0.66] as const;
const WARM = [1.14, 0.98, 0.74] as const;
export const LIGHTS: Record<RoomTime, Light> = {
  day: {
    shade: [0.6, 0.56, 0.67],
    middle: [0.96, 0.935, 0.91],
    key: [1.13, 1.08, 0.98],
    cast: [70, 48, 66],
    from: LEFT,
    sun: 0.27,
    small: [0, 0, 0],
    shining: WARM,
  },
  dusk: {
    shade: [0.34, 0.25, 0.42],
    middle: [0.72, 0.52, 0.56],
    key: [1.16, 0.8, 0.55],
    cast: [48, 24, 50],
    from: LEFT,
    sun: 0.42,
    small: [0, 0, 0],
    shining: WARM,
  },
  night: {
    shade: [0.13, 0.14, 0.27],
    middle: [0.3, 0.29, 0.42],
    key: [0.62, 0.56, 0.62],
    cast: [12, 10, 28],
    sun: 0,
    small: [0.08, 0.06, 0.04],
    // Lamplight and their own glow make them warm enough.
    shining: [1.02, 0.93, 0.86],
  },
};

/** By how much a light of 0 to 1 multiplies one channel. */
export function shine({ shade, middle, key }: Light, channel: 0 | 1 | 2, light: number): number {
  const [from, to] = light < 0.5 ? [shade, middle] : [middle, key];
  const share = Math.min(Math.max(light < 0.5 ? 2 * light : 2 * light - 1, 0), 1);
  return from[channel] + (to[channel] - from[channel]) * share;
}

/** The side that light comes to a place from: the sun's, or else the lamp's. */
export const sideAt = (
  time: RoomTime,
  { lamp, lights }: Scene,
  x: number,
): readonly [number, number] => lights[time].from ?? [x <= lamp.x ? 0.8 : -0.8, -0.6];

/** How the light lies in one room. */
export interface Scene {
  canvas: readonly [width: number, height: number];
  lights: Record<RoomTime, Light>;
  /** Where the lamp is that gives forms their light side at night; what it shines on is its glow. */
  lamp: { x: number; y: number };
  /** How much of the sun falls on a place of the wall or floor, from 0 to 1. */
  sun(x: number, y: number): number;
}

/** How much darker it is towards the corners. */
export function cornerAt({ canvas: [width, height] }: Scene, x: number, y: number): number {
  const far = ((2 * x) / width - 1) ** 2 + ((2 * y) / height - 1) ** 2;
  return 0.1 * Math.min(far / 2, 1);
}
