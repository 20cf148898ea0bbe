/*
 * Renders a scene by following rays from the camera. `photograph` sends several rays through each
 * pixel to `traceRay`, which takes the nearest hit from `findHit`, lights it and fades it into the
 * sky by distance. Light on a surface needs more rays: `lightOn` calls `findHit` again towards the
 * sun and the lamps to look for shadows. Light on block faces is kept in `lit`, which lives for
 * one picture. Rays must have length 1, as `hitBox` relies on it.
 */
import sharp, { type Sharp } from 'sharp';
import { add, blend, cross, dot, unit, type Vector } from '../kit/vector';
import type { Box } from './figures';
import type { Block, Light, World } from './world';

interface Lamp {
  at: Vector;
  colour: Light;
  /** The distance at which its light is half as strong. */
  reach: number;
}

export interface Scene {
  world: World;
  boxes: readonly Box[];
  lamps: readonly Lamp[];
  /** The direction of the sun. */
  sun: Vector;
  sunlight: Light;
  /** The light that comes from the whole sky. */
  skylight: Light;
  sky: (direction: Vector) => Light;
  /** The distance beyond which everything fades into the sky. */
  sight: number;
}

export interface Camera {
  from: Vector;
  to: Vector;
  /** The width of the view, as a share of the distance. */
  width: number;
}

interface Hit {
  distance: number;
  at: Vector;
  normal: Vector;
  colour: Light;
  grain: number;
  glow: number;
  /** The empty block in front of the surface. Its neighbours darken the corners. */
  before?: Vector;
  isWater?: true;
}

/** Returns the first thing that a ray hits. */
function findHit(scene: Scene, from: Vector, ray: Vector, maxDistance: number): Hit | undefined {
  const block = hitBlock(scene.world, from, ray, maxDistance);
  let first = block;
  for (const box of scene.boxes) {
    // The nearest distance so far is the limit for the next box, so a hit returned here is nearer
    // than `first` and can simply replace it.
    const hit = hitBox(box, from, ray, first?.distance ?? maxDistance);
    if (hit) first = hit;
  }
  return first;
}

/** Each face of a block has 8 × 8 spots, each with a single colour and brightness. */
const SPOTS = 8;

/** The height of the water in its block. */
const WATER_TOP = 0.85;

/**
 * Walks from cell to cell along the ray until one is filled. The cell where the ray starts is
 * never tested, which lets a reflected ray leave from the water's surface, still inside the
 * water's own cell.
 */
function hitBlock(world: World, from: Vector, ray: Vector, maxDistance: number): Hit | undefined {
  const cell = from.map(Math.floor) as [number, number, number];
  const step = ray.map(Math.sign) as [number, number, number];
  // The ray length between two borders on an axis: a part of 0.5 crosses one every 2 units, a part
  // of 0 never does.
  const each = ray.map((part) => Math.abs(1 / part)) as [number, number, number];
  // The ray length to the first border on each axis. From 2.25 with a part of 0.5 the border is 3,
  // at length 1.5; with -0.5 it is 2, at length 0.5.
  const next = cell.map((at, axis) => {
    const edge = at + ((step[axis] as number) > 0 ? 1 : 0);
    return ray[axis] ? (edge - (from[axis] as number)) / (ray[axis] as number) : Infinity;
  }) as [number, number, number];
  let distance = 0;
  while (distance < maxDistance) {
    const axis = next[0] < next[1] ? (next[0] < next[2] ? 0 : 2) : next[1] < next[2] ? 1 : 2;
    distance = next[axis];
    next[axis] += each[axis];
    cell[axis] += step[axis];
    // Only the height ends the walk early. Beyond the other sides `world.at` finds nothing and the
    // walk goes on, so a camera may stand outside the world and look in.
    if (cell[1] < 0 || (cell[1] >= world.height && step[1] > 0)) return undefined;
    const block = world.at(cell[0], cell[1], cell[2]);
    if (!block || distance >= maxDistance) continue;
    if (block.isWater) {
      // Level and rising rays pass through water. This also keeps the division below from a zero.
      if (ray[1] >= 0) continue;
      // Solves for the length at which the ray is down at the surface. From height 20.5 with a
      // part of -0.5, water in cell 9 is met at (9.85 - 20.5) / -0.5 = 21.3.
      const surface = (cell[1] + WATER_TOP - from[1]) / ray[1];
      return hitOf(block, surface, add(from, ray, surface), [0, 1, 0]);
    }
    const normal: [number, number, number] = [0, 0, 0];
    // The face that was crossed looks back along the ray, so the cell plus this normal is the
    // empty cell the ray came from.
    normal[axis] = -step[axis];
    return {
      ...hitOf(block, distance, add(from, ray, distance), normal),
      before: add(cell, normal),
    };
  }
  return undefined;
}

const hitOf = (
  { colour, sides = colour, grain = 0, glow = 0, isWater }: Block,
  distance: number,
  at: Vector,
  normal: Vector,
): Hit => {
  // The top quarter of a side takes the colour of the top, so grass hangs over the earth: height
  // 12.8 gives 6.4 and counts as edge, 12.7 gives 5.6 and does not.
  const isEdge = (at[1] % 1) * SPOTS > 6;
  return {
    distance,
    at,
    normal,
    colour: normal[1] || isEdge ? colour : sides,
    grain,
    glow,
    isWater,
  };
};

function hitBox(box: Box, from: Vector, ray: Vector, maxDistance: number): Hit | undefined {
  const [x, y, z] = box.centre;
  // `near` is how far along the ray the centre lies, and `aside` the squared distance between
  // centre and ray, by Pythagoras. This cheap test spares most of the work for boxes far from the
  // ray.
  const near = (x - from[0]) * ray[0] + (y - from[1]) * ray[1] + (z - from[2]) * ray[2];
  const aside = (x - from[0]) ** 2 + (y - from[1]) ** 2 + (z - from[2]) ** 2 - near * near;
  // A box never reaches further than this from its centre.
  if (aside > 1) return undefined;
  const apart = add(from, box.centre, -1);
  // Turns the ray into the box's own axes instead of turning the box. Turning keeps lengths, so
  // the distances found there also hold in the world.
  const [origin, along] = [apart, ray].map((each) => turned(each, box.turn, box.lean)) as [
    Vector,
    Vector,
  ];
  // `side` stays -1 if no face is entered in front of the start, so a ray that starts inside a box
  // does not hit it.
  let [enter, leave, side] = [0, maxDistance, -1];
  for (const axis of [0, 1, 2] as const) {
    // With the sign of the ray, `first` is the plane met first whichever way the ray goes. Without
    // `|| 1`, a part of 0 would shrink the reach to 0.
    const reach = box.reach[axis] * Math.sign(along[axis] || 1);
    const [first, last] = [
      (-reach - origin[axis]) / along[axis],
      (reach - origin[axis]) / along[axis],
    ];
    // The ray is inside the box only after it has passed the last of the near planes and before it
    // reaches the first of the far ones.
    if (first > enter) [enter, side] = [first, axis];
    leave = Math.min(leave, last);
  }
  if (side < 0 || enter >= leave) return undefined;
  const normal: [number, number, number] = [0, 0, 0];
  normal[side] = -Math.sign(along[side] as number);
  const { colour, glow = 0 } = box;
  const at = add(from, ray, enter);
  return {
    distance: enter,
    at,
    normal: turnedBack(normal, box.turn, box.lean),
    colour,
    grain: 0.1,
    glow,
  };
}

function turned([x, y, z]: Vector, turn: number, lean: number): Vector {
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  const [side, ahead] = [x * cos - z * sin, x * sin + z * cos];
  const [up, down] = [Math.sin(lean), Math.cos(lean)];
  return [side, y * down - ahead * up, y * up + ahead * down];
}

/**
 * Undoes `turned` by taking off the lean before the turn. `figure` places its parts with the same
 * signs, so the two must change together.
 */
function turnedBack([x, y, z]: Vector, turn: number, lean: number): Vector {
  const [up, down] = [Math.sin(lean), Math.cos(lean)];
  const [high, ahead] = [y * down + z * up, -y * up + z * down];
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  return [x * cos + ahead * sin, high, -x * sin + ahead * cos];
}

/** Varies the brightness from spot to spot. */
function grainOf({ at, normal }: Hit): number {
  // The small step against the normal goes into the block. A face at exactly 3 would otherwise
  // fall to either side by rounding, and its spots would flicker.
  const [x, y, z] = at.map((part, axis) =>
    Math.floor((part - 0.01 * (normal[axis] as number)) * SPOTS),
  ) as [number, number, number];
  const mixed = Math.imul(x * 374761393 + y * 668265263 + z * 2147483647, 1274126177);
  // Ranges from -1 to just below 1, and depends only on the spot and so stays the same from ray to
  // ray.
  return (((mixed ^ (mixed >>> 15)) >>> 0) % 1024) / 512 - 1;
}

/** Returns how much of the sky reaches a spot. Corners between blocks get less. */
function openness(world: World, { at, normal, before }: Hit): number {
  // Only block faces have `before`; boxes and water count as fully open.
  if (!before) return 1;
  const axis = normal.findIndex((part) => part !== 0);
  const [a, b] = [0, 1, 2].filter((other) => other !== axis) as [number, number];
  const blocked = (da: number, db: number) => {
    const cell = [...before] as [number, number, number];
    cell[a] = (cell[a] as number) + da;
    cell[b] = (cell[b] as number) + db;
    return world.at(...cell) ? 1 : 0;
  };
  const [u, v] = [a, b].map((along) => (at[along] as number) - (before[along] as number)) as [
    number,
    number,
  ];
  let dark = 0;
  // The shares weigh the four corners of the face by how near the spot is to each, and add up to
  // 1, so the shade runs smoothly across the face.
  for (const [da, share] of [
    [-1, 1 - u],
    [1, u],
  ] as const) {
    for (const [db, other] of [
      [-1, 1 - v],
      [1, v],
    ] as const) {
      const [left, right] = [blocked(da, 0), blocked(0, db)];
      // Two filled sides hide the diagonal cell, so the corner counts as fully dark whether that
      // cell is filled or not.
      dark += share * other * (left && right ? 3 : left + right + blocked(da, db));
    }
  }
  // `dark` goes from 0 to 3, so at least 0.34 of the sky is left. At the foot of a long wall it is
  // 2, which leaves 0.56.
  return 1 - 0.22 * dark;
}

const EDGE = 0.002;

/** A scene while it is rendered. */
interface Shot extends Scene {
  /** The light computed so far, by spot. */
  lit: Map<string, Light>;
}

/** Computes the light at a place. */
function lightOn(scene: Scene, hit: Hit): Light {
  const { world, sun, lamps } = scene;
  const open = openness(world, hit);
  // Starts just off the surface, or the shadow rays could hit the very face they leave.
  const start = add(hit.at, hit.normal, EDGE);
  const upper = 0.72 + 0.28 * hit.normal[1];
  let light: Light = scene.skylight.map((part) => part * open * upper) as never;
  const facing = dot(hit.normal, sun);
  if (facing > 0 && !findHit(scene, start, sun, 90)) light = add(light, scene.sunlight, facing);
  for (const lamp of lamps) {
    const apart = add(lamp.at, start, -1);
    const distance = Math.hypot(...apart);
    // At 7 times its reach a lamp is down to 1 / 50 of its strength, which is not worth a shadow
    // ray.
    if (distance > lamp.reach * 7) continue;
    const falling = 0.25 + 0.75 * Math.max(0, dot(hit.normal, unit(apart)));
    // The ray stops 0.75 short of the lamp, so that things close to it, such as the flame of its
    // torch, cast no shadow.
    const shade = findHit(scene, start, unit(apart), distance - 0.75) ? 0.12 : 1;
    const strength = (falling * shade * open) / (1 + (distance / lamp.reach) ** 2);
    light = add(light, lamp.colour, strength);
  }
  return light;
}

/** Computes the light for a whole spot of a face once. */
function lightOnSpot(scene: Shot, hit: Hit): Light {
  const { before, normal } = hit;
  if (!before) return lightOn(scene, hit);
  // Moves the hit to the middle of its spot, so the result does not depend on which ray came
  // first: 3.3 becomes 26.5 / 8 = 3.3125. The axis of the normal keeps its value, which lies on
  // the face.
  const at = hit.at.map((part, axis) =>
    normal[axis] ? part : (Math.floor(part * SPOTS) + 0.5) / SPOTS,
  ) as unknown as Vector;
  // Middles of spots are whole numbers in sixteenths. Rounding removes the tiny differences
  // between rays that would otherwise miss the stored light.
  const key = `${at.map((part) => Math.round(part * 2 * SPOTS)).join()},${normal.join()}`;
  const known = scene.lit.get(key);
  if (known) return known;
  const light = lightOn(scene, { ...hit, at });
  scene.lit.set(key, light);
  return light;
}

function traceRay(scene: Shot, from: Vector, ray: Vector, mirrored = false): Light {
  // At 1.4 times the sight the haze already covers 86% of a colour, so whatever lies further off
  // is left to the sky.
  const hit = findHit(scene, from, ray, scene.sight * 1.4);
  if (!hit) return scene.sky(ray);
  const start = add(hit.at, hit.normal, EDGE);
  let seen: Light;
  if (hit.isWater) {
    if (mirrored) return hit.colour;
    // The wave is the same within each quarter of a block, so reflections break up into small
    // squares.
    const [x, , z] = hit.at.map((part) => Math.floor(part * 4)) as [number, number, number];
    const wave = 0.014 * Math.sin(z * 1.7 + Math.sin(x * 0.6));
    // Water is hit only from above, so the mirrored ray rises, and rising rays pass through water.
    // One reflection is therefore enough.
    const mirror = traceRay(scene, start, unit([ray[0] + wave, -ray[1], ray[2]]), true);
    seen = blend(hit.colour, mirror, 0.62);
  } else if (hit.glow) {
    seen = hit.colour.map((part) => part * hit.glow * (1 + hit.grain * grainOf(hit))) as never;
  } else {
    const light = lightOnSpot(scene, hit);
    const surface = 1 + hit.grain * grainOf(hit);
    seen = hit.colour.map((part, i) => part * surface * (light[i] as number)) as never;
  }
  const haze = 1 - Math.exp(-((hit.distance / scene.sight) ** 2));
  // A ray that points down fades into the sky just above the horizon. At half the sight the haze
  // is 22%, at the full sight 63%.
  return blend(seen, scene.sky([ray[0], Math.max(ray[1], 0.02), ray[2]]), haze);
}

/** Converts light to a screen value. Bright light loses its colour slowly, as on film. */
const developed = (light: number) =>
  Math.round(255 * Math.min(1, 1 - Math.exp(-1.35 * light)) ** (1 / 2.2));

/** Renders a scene. Each pixel is the mean of `fine` × `fine` rays. */
export function photograph(
  scene: Scene,
  camera: Camera,
  { width, height, fine = 2 }: { width: number; height: number; fine?: number },
): Sharp {
  // The stored light holds for this scene only, so each picture starts with an empty map.
  const shot: Shot = { ...scene, lit: new Map() };
  const ahead = unit(add(camera.to, camera.from, -1));
  // The camera must not look straight up or down: `ahead` would be parallel to the vertical axis
  // and leave no direction for `right`.
  const right = unit(cross([0, 1, 0], ahead));
  const up = cross(ahead, right);
  const pixels = new Uint8Array(width * height * 3);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const sum = [0, 0, 0];
      for (let sample = 0; sample < fine * fine; sample++) {
        const across = (x + ((sample % fine) + 0.5) / fine) / width - 0.5;
        // Divided by the width, not the height, so that pixels stay square in any format.
        const down = (y + (Math.floor(sample / fine) + 0.5) / fine - height / 2) / width;
        const ray = unit(add(add(ahead, right, across * camera.width), up, -down * camera.width));
        const light = traceRay(shot, camera.from, ray);
        for (const i of [0, 1, 2] as const) sum[i] = (sum[i] as number) + light[i];
      }
      for (const i of [0, 1, 2] as const) {
        pixels[3 * (y * width + x) + i] = developed((sum[i] as number) / fine ** 2);
      }
    }
  }
  return sharp(pixels, { raw: { width, height, channels: 3 } });
}
