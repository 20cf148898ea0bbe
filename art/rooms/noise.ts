import { chanceOf } from '../kit/chance';

const SIZE = 256;
const chance = chanceOf('paper');
const lots = Float32Array.from({ length: SIZE * SIZE }, () => chance.from(-1, 1));

const ease = (t: number) => t * t * (3 - 2 * t);
const lot = (x: number, y: number) => lots[(y & (SIZE - 1)) * SIZE + (x & (SIZE - 1))] as number;

/** Returns smooth random values from -1 to 1, with about one peak for each unit. */
export function noise(x: number, y: number): number {
  const [left, top] = [Math.floor(x), Math.floor(y)];
  const [u, v] = [ease(x - left), ease(y - top)];
  const upper = lot(left, top) * (1 - u) + lot(left + 1, top) * u;
  const lower = lot(left, top + 1) * (1 - u) + lot(left + 1, top + 1) * u;
  return upper * (1 - v) + lower * v;
}
