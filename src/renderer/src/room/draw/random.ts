/** The next number from 0 to 1 of a row that is always the same for the same seed: Mulberry32. */
export function random(row: { seed: number }): number {
  row.seed = (row.seed + 0x6d2b79f5) | 0;
  let mixed = Math.imul(row.seed ^ (row.seed >>> 15), 1 | row.seed);
  mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
  return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
}
