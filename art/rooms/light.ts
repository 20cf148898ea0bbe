import type { RoomTime } from '#shared/rooms/names';

type Channels = readonly [red: number, green: number, blue: number];

export interface Light {
  shade: Channels;
  middle: Channels;
  key: Channels;
  /** The colour of shadows on other things. */
  cast: Channels;
  /** The direction of the sun. */
  from?: readonly [x: number, y: number];
  /** How much brighter sunlit areas are. */
  sun: number;
  /** Extra light for small things, so that they are visible everywhere. */
  small: Channels;
  /** Factors for the colours of lamps and screens themselves. */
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
    // Lamplight and the glow already make them warm.
    shining: [1.02, 0.93, 0.86],
  },
};

/** Returns the factor for one channel at a brightness from 0 to 1. */
export function shine({ shade, middle, key }: Light, channel: 0 | 1 | 2, light: number): number {
  const [from, to] = light < 0.5 ? [shade, middle] : [middle, key];
  const share = Math.min(Math.max(light < 0.5 ? 2 * light : 2 * light - 1, 0), 1);
  return from[channel] + (to[channel] - from[channel]) * share;
}

/** Returns the direction from which a place is lit: by the sun, or otherwise by the lamp. */
export const sideAt = (
  time: RoomTime,
  { lamp, lights }: Scene,
  x: number,
): readonly [number, number] => lights[time].from ?? [x <= lamp.x ? 0.8 : -0.8, -0.6];

/** How light falls in one room. */
export interface Scene {
  canvas: readonly [width: number, height: number];
  lights: Record<RoomTime, Light>;
  /** The lamp that lights one side of things at night. Each lamp's own light is separate. */
  lamp: { x: number; y: number };
  /** Returns how much sun reaches a place on the wall or floor, from 0 to 1. */
  sun(x: number, y: number): number;
}

/** Returns how much darker a place is because it is near a corner. */
export function cornerAt({ canvas: [width, height] }: Scene, x: number, y: number): number {
  const far = ((2 * x) / width - 1) ** 2 + ((2 * y) / height - 1) ** 2;
  return 0.1 * Math.min(far / 2, 1);
}
