export const isNumber = (value: unknown): value is number => Number.isFinite(value);

export const clamp = (value: number, min: number, max: number) =>
  Math.min(Math.max(value, min), max);

/** Halves go up, for numbers below zero too. */
export function roundTo(value: number, decimals: number) {
  const unit = 10 ** decimals;
  return Math.round(value * unit) / unit;
}

/** As `Math.hypot`, which takes several times as long. */
export const lengthOf = (dx: number, dy: number) => Math.sqrt(dx * dx + dy * dy);
