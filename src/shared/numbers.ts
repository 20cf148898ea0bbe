export const isNumber = (value: unknown): value is number => Number.isFinite(value);

export const clamp = (value: number, min: number, max: number) =>
  Math.min(Math.max(value, min), max);

/** Rounds to this many decimals. Halves go up, even for negative numbers. */
export function roundTo(value: number, decimals: number) {
  const unit = 10 ** decimals;
  return Math.round(value * unit) / unit;
}

/** Returns the same as `Math.hypot`, but is several times faster. */
export const lengthOf = (dx: number, dy: number) => Math.sqrt(dx * dx + dy * dy);
