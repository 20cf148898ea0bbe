import type { Pixels } from './pixels';

export const STEPS = 16;

/** Returns a number for each pixel's colour. Similar colours get the same number. */
export const coloursOf = ({ data }: Pixels) =>
  Uint16Array.from({ length: data.length / 4 }, (_, pixel) =>
    [0, 1, 2].reduce(
      (sum, i) => sum * STEPS + Math.floor(((data[4 * pixel + i] ?? 0) * STEPS) / 256),
      0,
    ),
  );

/** Smooths the counts, so that similar colours count a little for each other. */
export function smoothCounts(counts: Float32Array): Float32Array {
  return [1, STEPS, STEPS ** 2].reduce(
    (from, step) =>
      from.map((own, colour) => {
        const at = Math.floor(colour / step) % STEPS;
        const lower = at > 0 ? (from[colour - step] ?? 0) : 0;
        const higher = at < STEPS - 1 ? (from[colour + step] ?? 0) : 0;
        return 0.6 * own + 0.2 * (lower + higher);
      }),
    counts,
  );
}
