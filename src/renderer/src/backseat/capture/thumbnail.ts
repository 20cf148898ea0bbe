/** The pixels of a tiny picture, four bytes each, for quick comparisons. */
export type Thumbnail = Uint8ClampedArray;

export const THUMB_W = 32;
export const THUMB_H = 18;
const COLS = 4;
const ROWS = 3;
const PARTS = COLS * ROWS;
const PART_PIXELS = (THUMB_W * THUMB_H) / PARTS;
/** Pictures with at most this difference look the same. */
export const SAME = 0.02;

/**
 * Returns the difference of the part that differs most, from 0 to 1. Even small changes count that
 * way.
 */
export function blockMaxDelta(a: Thumbnail, b: Thumbnail): number {
  const deltas = new Float64Array(PARTS);
  for (let y = 0; y < THUMB_H; y++) {
    for (let x = 0; x < THUMB_W; x++) {
      const part = Math.floor((y * ROWS) / THUMB_H) * COLS + Math.floor((x * COLS) / THUMB_W);
      const pixel = (y * THUMB_W + x) * 4;
      for (let i = pixel; i < pixel + 3; i++) {
        deltas[part] = (deltas[part] ?? 0) + Math.abs((a[i] ?? 0) - (b[i] ?? 0));
      }
    }
  }
  return Math.max(...deltas) / (PART_PIXELS * 3 * 255);
}
