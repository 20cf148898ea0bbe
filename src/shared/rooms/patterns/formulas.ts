import { lengthOf } from '../../numbers';

/** Returns 1 for the base and 0 for the accent. `u` and `v` go from 0 to 1 within a repeat. */
type Formula = (u: number, v: number) => number;

const fraction = (t: number) => t - Math.floor(t);
const half = (t: number) => (fraction(t) < 0.5 ? 1 : 0);
/** Returns the distance to `c` on a circle with a length of 1. */
const wrapped = (t: number, c: number) => {
  const distance = Math.abs(fraction(t) - c);
  return Math.min(distance, 1 - distance);
};

const isDot = (u: number, v: number, c: number) => lengthOf(wrapped(u, c), wrapped(v, c)) < 0.13;
const isStar = (u: number, v: number, c: number, radius: number) =>
  wrapped(u, c) ** 0.62 + wrapped(v, c) ** 0.62 < radius ** 0.62;

const ROOT_3 = Math.sqrt(3);
const HEX_CENTRES = [
  { x: 0, y: 0 },
  { x: ROOT_3, y: 0 },
  { x: ROOT_3 / 2, y: 1.5 },
  { x: 0, y: 3 },
  { x: ROOT_3, y: 3 },
  { x: -ROOT_3 / 2, y: 1.5 },
  { x: 1.5 * ROOT_3, y: 1.5 },
] as const;

/** Draws hexagons. The outlines are where two centres are equally near. */
function hex(u: number, v: number) {
  const x = fraction(u) * ROOT_3;
  const y = fraction(v) * 3;
  let nearest = Number.POSITIVE_INFINITY;
  let next = nearest;
  for (const centre of HEX_CENTRES) {
    const distance = lengthOf(x - centre.x, y - centre.y);
    next = Math.min(next, Math.max(nearest, distance));
    nearest = Math.min(nearest, distance);
  }
  return next - nearest < 0.16 ? 0 : 1;
}

/** Draws fans of rings. Each lower row overlaps the one above. */
function seigaiha(u: number, v: number) {
  const [x, y] = [2 * fraction(u), fraction(v)];
  for (let row = 3; row >= -2; row--) {
    for (let column = -1; column <= 2; column++) {
      const radius = lengthOf(x - 2 * column - Math.abs(row % 2), y - row / 2);
      if (radius < 1) return radius < 0.22 || fraction(3.6 * radius) < 0.42 ? 0 : 1;
    }
  }
  return 1;
}

function plaidStripe(t: number) {
  const at = fraction(t);
  if (at < 0.34) return 0.62;
  if (at >= 0.5 && at < 0.56) return 1;
  return at >= 0.7 && at < 0.74 ? 0.8 : 0;
}

function herringbone(u: number, v: number) {
  const isOdd = Math.floor(4 * fraction(u)) % 2 === 1;
  const x = fraction(4 * fraction(u));
  const thread = fraction(4 * v + (isOdd ? 1.5 - x : x));
  return x < 0.06 || thread < 0.12 ? 0 : 1;
}

const FORMULAS = new Map<string, Formula>([
  ['pinstripe', (u) => (fraction(u) < 0.1 ? 0 : 1)],
  ['wide_stripe', (u) => 1 - half(u)],
  ['breton', (_, v) => (fraction(v) < 0.34 ? 0 : 1)],
  ['polka', (u, v) => (isDot(u, v, 0.25) || isDot(u, v, 0.75) ? 0 : 1)],
  ['gingham', (u, v) => 1 - (half(u) + half(v)) / 2],
  ['buffalo', (u, v) => [1, 0.42, 0][half(u) + half(v)] ?? 1],
  ['checker', (u, v) => (half(u) === half(v) ? 1 : 0)],
  ['grid', (u, v) => (fraction(u) < 0.05 || fraction(v) < 0.05 ? 0 : 1)],
  ['hex', hex],
  ['stars4', (u, v) => (isStar(u, v, 0.25, 0.15) || isStar(u, v, 0.75, 0.075) ? 0 : 1)],
  ['seigaiha', seigaiha],
  ['plaid', (u, v) => 1 - Math.min(1, 0.55 * (plaidStripe(u) + plaidStripe(v)))],
  ['herringbone', herringbone],
]);

export const patternValue = (id: string, u: number, v: number) => FORMULAS.get(id)?.(u, v) ?? 1;
