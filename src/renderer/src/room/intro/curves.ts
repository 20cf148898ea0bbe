import { clamp } from '#shared/numbers';

/** Returns the progress of `t` from `a` to `b`, from 0 to 1. */
export const progressBetween = (t: number, a: number, b: number): number =>
  clamp((t - a) / Math.max(1, b - a), 0, 1);

/** Easing curves from 0 to 1. */
export const ease = {
  out: (x: number) => 1 - (1 - x) ** 3,
  soft: (x: number) => x * x * (3 - 2 * x),
  inOut: (x: number) => (x < 0.5 ? 4 * x ** 3 : 1 - (2 - 2 * x) ** 3 / 2),
};

/**
 * Returns the integral up to `t` of a value that grows from 0 to 1. It starts at `a` and takes `d`
 * milliseconds.
 */
export function softIntegral(t: number, a: number, d: number): number {
  const u = (t - a) / d;
  if (u <= 0) return 0;
  return u < 1 ? d * (u ** 3 - u ** 4 / 2) : d * (u - 0.5);
}
