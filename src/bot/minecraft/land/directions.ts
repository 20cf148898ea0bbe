import type { Vec3 } from '../libraries';

const POINTS = [
  'east',
  'south-east',
  'south',
  'south-west',
  'west',
  'north-west',
  'north',
  'north-east',
];
const HERE = 2;
const LEVEL = 4;

/** Describes the way between two places, such as "9 steps north-west, 12 above". */
export function describeWay(from: Vec3, to: Vec3): string {
  const { x, y, z } = to.minus(from);
  const steps = Math.hypot(x, z);
  const isLevel = Math.abs(y) <= LEVEL;
  const height = isLevel ? '' : `, ${Math.round(Math.abs(y))} ${y > 0 ? 'above' : 'below'}`;
  if (steps < HERE) return `right here${height}`;
  const eighth = Math.round((Math.atan2(z, x) / Math.PI) * 4);
  return `${Math.round(steps)} steps ${POINTS[(eighth + 8) % 8]}${height}`;
}

const NORTH: Readonly<Record<string, number>> = { north: -1, south: 1 };
const EAST: Readonly<Record<string, number>> = { east: 1, west: -1 };
const USUAL_STEPS = 20;

/**
 * Returns the place that "30 steps north-west" means, without a height. `undefined` for other
 * words.
 */
export function parseDirections(words: string, from: Vec3): Vec3 | undefined {
  const pattern = /(?:(\d+) *\w* *)?(?:to the )?\b(?:(north|south)-?)?(east|west)?\b/gi;
  for (const [whole, steps, north, east] of words.toLowerCase().matchAll(pattern)) {
    if (!whole || !(north || east)) continue;
    // A diagonal step covers only about 0.7 steps in each of its two directions.
    const distance = Number(steps ?? USUAL_STEPS) * (north && east ? Math.SQRT1_2 : 1);
    return from.offset((EAST[east ?? ''] ?? 0) * distance, 0, (NORTH[north ?? ''] ?? 0) * distance);
  }
  return undefined;
}

const AXES = 'xyz';

/**
 * Returns the place that "420 70 330", "x 100 z -20" or "100/64/-20" means. `y` is missing if the
 * words don't say it. `undefined` for other words.
 */
export function parseCoordinates(words: string): { x: number; y?: number; z: number } | undefined {
  const text = words
    .toLowerCase()
    .replace(/[−–]/g, '-')
    .replace(/^(xyz|coord\w*|position)\b/, '');
  if (!/^[xyz\d\s.,;:/=()[\]+-]+$/.test(text)) return undefined;
  const numbers = [...text.matchAll(/([xyz]?)[\s:=]*(-?\d+(?:\.\d+)?)/g)];
  const unnamed = numbers.length === 2 ? 'xz' : AXES;
  const { x, y, z } = Object.fromEntries(
    numbers.map(([, axis, number], i) => [axis || unnamed[i], Number(number)]),
  );
  const isComplete = numbers.length <= AXES.length && x !== undefined && z !== undefined;
  return isComplete ? { x, z, ...(y !== undefined && { y }) } : undefined;
}
