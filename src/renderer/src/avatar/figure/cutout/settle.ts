import { type Pixels, smoothStep } from './pixels';

/** How strongly a colour difference separates neighbours, and the minimum connection. */
const COLOUR_STEP = 500;
const MIN_TIE = 0.003;
/** The weight of a pixel's own colour compared with its neighbours. */
const OWN_WEIGHT = 0.06;

/** Moves each undecided pixel towards the mean of its neighbours, many times. */
export function settle(
  { data, width, height }: Pixels,
  figure: Float32Array,
  undecided: readonly number[],
  sweeps: number,
  leaning?: Float32Array,
): void {
  const tie = (a: number, b: number) => {
    let step = 0;
    for (let i = 0; i < 3; i++) step += ((data[4 * a + i] ?? 0) - (data[4 * b + i] ?? 0)) ** 2;
    return Math.exp(-step / COLOUR_STEP) + MIN_TIE;
  };
  const ties = new Float32Array(4 * undecided.length);
  const around = new Int32Array(4 * undecided.length);
  for (const [i, pixel] of undecided.entries()) {
    const [x, y] = [pixel % width, Math.floor(pixel / width)];
    const near = [
      x > 0 ? pixel - 1 : pixel,
      x < width - 1 ? pixel + 1 : pixel,
      y > 0 ? pixel - width : pixel,
      y < height - 1 ? pixel + width : pixel,
    ];
    for (const [side, other] of near.entries()) {
      around[4 * i + side] = other;
      ties[4 * i + side] = other === pixel ? 0 : tie(pixel, other);
    }
  }
  for (let sweep = 0; sweep < sweeps; sweep++) {
    for (const [i, pixel] of undecided.entries()) {
      const own = OWN_WEIGHT * (leaning?.[pixel] ?? 0);
      let weight = Math.abs(own);
      let sum = Math.max(own, 0);
      for (let side = 4 * i; side < 4 * i + 4; side++) {
        const strength = ties[side] ?? 0;
        weight += strength;
        sum += strength * (figure[around[side] ?? 0] ?? 0);
      }
      const last = figure[pixel] ?? 0;
      figure[pixel] = last + 1.7 * (sum / weight - last);
    }
  }
}

/**
 * Returns the shares for the full picture from those of a copy that `shrink` made `by` times
 * smaller. The full picture adds details only along the edge.
 */
export function enlarge(
  copy: Pixels,
  shares: Float32Array,
  picture: Pixels,
  by: number,
): Float32Array {
  const { width, height } = picture;
  const full = Float32Array.from({ length: width * height }, (_, pixel) =>
    between(copy, shares, ((pixel % width) + 0.5) / by, (Math.floor(pixel / width) + 0.5) / by),
  );
  const edge = [...full.keys()].filter((pixel) => full[pixel] !== 0 && full[pixel] !== 1);
  settle(picture, full, edge, 40);
  return full.map((share) => smoothStep((share - 0.3) / 0.4));
}

/** Interpolates between the pixels of the copy. */
function between({ width, height }: Pixels, shares: Float32Array, x: number, y: number): number {
  const [left, top] = [Math.max(x - 0.5, 0), Math.max(y - 0.5, 0)];
  const [column, row] = [Math.floor(left), Math.floor(top)];
  const at = (right: number, down: number) =>
    shares[Math.min(row + down, height - 1) * width + Math.min(column + right, width - 1)] ?? 0;
  const [u, v] = [left - column, top - row];
  return (at(0, 0) * (1 - u) + at(1, 0) * u) * (1 - v) + (at(0, 1) * (1 - u) + at(1, 1) * u) * v;
}
