import sharp, { type Sharp } from 'sharp';
import { add, blend, cross, dot, unit, type Vector } from '../kit/vector';
import type { Solid } from './solids';

type Light = Vector;

export interface SmallWorld {
  things: readonly Solid[];
  camera: {
    from: Vector;
    to: Vector;
    /** The width of the view, as a share of the distance. */
    width: number;
  };
  /** The only lamp, near or as far away as the sun. */
  lamp: {
    at: Vector;
    colour: string;
    strength: number;
    /** The distance at which its light is half as strong. The sun has none. */
    reach?: number;
  };
  /** Soft light from above and below. */
  air: { above: string; below: string; strength: number };
  /** The background below and above. Things fade into it at the distance `sight`. */
  back: readonly [below: string, above: string];
  sight?: number;
}

const NEAR = 0.0008;
const SUBPIXELS = [0.25, 0.75] as const;
/** The width of the lamp. A wider one has softer shadows. */
const LAMP_WIDTH = 0.09;

const known = new Map<string, Light>();

/** Converts a screen colour to linear light. */
function lightOf(colour: string): Light {
  const ready = known.get(colour);
  if (ready) return ready;
  const value = Number.parseInt(colour.slice(1), 16);
  const light = [value >> 16, (value >> 8) & 255, value & 255].map(
    (channel) => (channel / 255) ** 2.2,
  ) as unknown as Light;
  known.set(colour, light);
  return light;
}

/** Returns the part of a ray that is close to a thing, or `null`. */
function passes({ centre, radius }: Solid, eye: Vector, ray: Vector, slack = 0) {
  const to = add(centre, eye, -1);
  const middle = dot(to, ray);
  const half = (radius + slack) ** 2 - dot(to, to) + middle * middle;
  if (half <= 0 || middle + Math.sqrt(half) <= 0) return null;
  return [Math.max(middle - Math.sqrt(half), 0), middle + Math.sqrt(half)] as const;
}

function firstHit(things: readonly Solid[], eye: Vector, ray: Vector) {
  let nearest = Number.POSITIVE_INFINITY;
  let hit: Solid | undefined;
  for (const thing of things) {
    const span = passes(thing, eye, ray);
    if (!span) continue;
    let at = span[0];
    for (let step = 0; step < 110 && at < Math.min(span[1], nearest); step++) {
      const far = thing.distance(eye[0] + ray[0] * at, eye[1] + ray[1] * at, eye[2] + ray[2] * at);
      if (far < NEAR * (1 + at)) {
        nearest = at;
        hit = thing;
        break;
      }
      at += far;
    }
  }
  return hit && { thing: hit, at: add(eye, ray, nearest), far: nearest };
}

function normalOf({ distance }: Solid, [x, y, z]: Vector): Vector {
  const e = 0.0015;
  return unit([
    distance(x + e, y, z) - distance(x - e, y, z),
    distance(x, y + e, z) - distance(x, y - e, z),
    distance(x, y, z + e) - distance(x, y, z - e),
  ]);
}

/** Returns how much of the lamp is visible from a point. */
function lampSeen(things: readonly Solid[], at: Vector, ray: Vector, until: number): number {
  let seen = 1;
  for (const thing of things) {
    if (thing.glows) continue;
    const span = passes(thing, at, ray, 0.25);
    if (!span) continue;
    let far = Math.max(span[0], 0.01);
    for (let step = 0; step < 50 && far < Math.min(span[1], until); step++) {
      const gap = thing.distance(at[0] + ray[0] * far, at[1] + ray[1] * far, at[2] + ray[2] * far);
      seen = Math.min(seen, 0.5 + gap / (2 * LAMP_WIDTH * far));
      if (seen <= 0) return 0;
      far += Math.max(Math.abs(gap), 0.02);
    }
  }
  return seen * seen * (3 - 2 * seen);
}

/** Returns how open the space around a point is. Corners are darker. */
function openness(things: readonly Solid[], at: Vector, normal: Vector): number {
  let closed = 0;
  for (const [share, far] of [
    [0.5, 0.06],
    [0.3, 0.2],
    [0.2, 0.5],
  ] as const) {
    const [x, y, z] = add(at, normal, far);
    let gap: number = far;
    for (const { centre, radius, distance, glows } of things) {
      if (glows) continue;
      const around = Math.hypot(x - centre[0], y - centre[1], z - centre[2]) - radius;
      if (around < gap) gap = Math.min(gap, distance(x, y, z));
    }
    closed += share * (1 - Math.max(gap, 0) / far);
  }
  return 1 - 0.9 * closed;
}

function lit(world: SmallWorld, eye: Vector, ray: Vector, behind: Light): Light {
  const { things, lamp, air, sight } = world;
  const hit = firstHit(things, eye, ray);
  if (!hit) return behind;
  const { thing, at, far } = hit;
  const { paint, glows, gloss = 0.06 } = thing;
  const colour = lightOf(typeof paint === 'string' ? paint : paint(...at));
  if (glows) return colour.map((channel) => channel * 1.6) as unknown as Light;

  const normal = normalOf(thing, at);
  const start = add(at, normal, 0.006);
  const toLamp = add(lamp.at, at, -1);
  const distance = Math.hypot(...toLamp);
  const lampWay = unit(toLamp);
  const facing = dot(normal, lampWay);
  const fading = lamp.reach ? 1 / (1 + (distance / lamp.reach) ** 2) : 1;
  const falls =
    facing > 0 ? lampSeen(things, start, lampWay, distance) * fading * lamp.strength : 0;
  const shine = unit(add(lampWay, ray, -1));
  const glint = gloss * Math.max(dot(normal, shine), 0) ** 60 * falls * 6;
  const open = openness(things, at, normal) * air.strength;
  const up = (normal[1] + 1) / 2;
  const [lampLight, above, below] = [lamp.colour, air.above, air.below].map(lightOf) as [
    Light,
    Light,
    Light,
  ];
  const around = blend(below, above, up);
  const light = colour.map((channel, i) => {
    const direct = (lampLight[i] ?? 0) * falls;
    return (
      channel * ((around[i] ?? 0) * open + direct * Math.max(facing, 0)) +
      glint * (lampLight[i] ?? 0)
    );
  }) as unknown as Light;
  return sight ? blend(light, behind, 1 - Math.exp(-((far / sight) ** 2))) : light;
}

/** Converts light to a screen value. Bright light loses its colour before its shape. */
const develop = (light: number) => 255 * Math.min(light / (1 + 0.18 * light), 1) ** (1 / 2.2);

/** Renders a small world, with four rays for each pixel. */
export function pictureOf(
  world: SmallWorld,
  { width, height }: { width: number; height: number },
): Sharp {
  const { camera, back } = world;
  const ahead = unit(add(camera.to, camera.from, -1));
  const right = unit(cross(ahead, [0, 1, 0]));
  const up = cross(right, ahead);
  const [below, above] = [lightOf(back[0]), lightOf(back[1])];
  const pixels = new Uint8Array(3 * width * height);
  for (let at = 0; at < width * height; at++) {
    const sum = [0, 0, 0];
    for (const dx of SUBPIXELS) {
      for (const dy of SUBPIXELS) {
        const across = ((at % width) + dx) / width - 0.5;
        const high = (0.5 - (Math.floor(at / width) + dy) / height) * (height / width);
        const ray = unit(add(add(ahead, right, across * camera.width), up, high * camera.width));
        const behind = blend(below, above, high * (width / height) + 0.5);
        lit(world, camera.from, ray, behind).forEach((channel, i) => {
          sum[i] = (sum[i] ?? 0) + develop(channel) / 4;
        });
      }
    }
    pixels.set(sum, 3 * at);
  }
  return sharp(pixels, { raw: { width, height, channels: 3 } });
}
