/** A point, a direction, or the red, green and blue of light. */
export type Vector = readonly [x: number, y: number, z: number];

/**
 * The factor `by` applies to `b` alone, so -1 subtracts it.
 */
export const add = (a: Vector, b: Vector, by = 1): Vector => [
  a[0] + b[0] * by,
  a[1] + b[1] * by,
  a[2] + b[2] * by,
];
export const dot = (a: Vector, b: Vector) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
export const cross = (a: Vector, b: Vector): Vector => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
/**
 * A vector of length 0 yields NaN in each part, so callers need a direction.
 */
export const unit = (a: Vector): Vector => {
  const length = Math.hypot(...a);
  return [a[0] / length, a[1] / length, a[2] / length];
};
/**
 * Share 0 gives `a`, 1 gives `b`, others extrapolate.
 */
export const blend = (a: Vector, b: Vector, share: number): Vector => add(a, add(b, a, -1), share);
