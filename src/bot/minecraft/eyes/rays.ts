import type { Box } from './shapes';

/** The axis that a surface faces. */
export type Side = 'x' | 'y' | 'z';

export interface Ray {
  /** The origin. */
  x: number;
  y: number;
  z: number;
  /** The direction, with a length of one. */
  dx: number;
  dy: number;
  dz: number;
}

/** Where a ray hit something: the distance, and the side. */
export interface Met {
  far: number;
  side: Side;
}

/** Returns where a ray hits a box with its corner at x, y and z; `undefined` if it misses. */
export function meet(ray: Ray, box: Box, x: number, y: number, z: number): Met | undefined {
  const { dx, dy, dz } = ray;
  const [left, bottom, back, right, top, front] = box;
  const [x1, x2] = [(x + left - ray.x) / dx, (x + right - ray.x) / dx];
  const [y1, y2] = [(y + bottom - ray.y) / dy, (y + top - ray.y) / dy];
  const [z1, z2] = [(z + back - ray.z) / dz, (z + front - ray.z) / dz];
  const [intoX, intoY, intoZ] = [Math.min(x1, x2), Math.min(y1, y2), Math.min(z1, z2)];
  const far = Math.max(intoX, intoY, intoZ, 0);
  const end = Math.min(Math.max(x1, x2), Math.max(y1, y2), Math.max(z1, z2));
  // `far` is NaN if the ray runs exactly in the plane of a side.
  if (!(far <= end)) return;
  return { far, side: far === intoX ? 'x' : far === intoZ ? 'z' : 'y' };
}
