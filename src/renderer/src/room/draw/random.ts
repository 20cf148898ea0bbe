/**
 * Returns the next random number from 0 to 1. The same seed always gives the same series
 * (Mulberry32).
 */
export function random(series: { seed: number }): number {
  series.seed = (series.seed + 0x6d2b79f5) | 0;
  let mixed = Math.imul(series.seed ^ (series.seed >>> 15), 1 | series.seed);
  mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
  return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
}
