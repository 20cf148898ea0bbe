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
export interface Hit {
  distance: number;
  side: Side;
}

/** Returns where a ray hits a box with its corner at x, y and z. `undefined` if it misses. */
export function hitBox(ray: Ray, box: Box, x: number, y: number, z: number): Hit | undefined {
  const { dx, dy, dz } = ray;
  const [left, bottom, back, right, top, front] = box;
  const [x1, x2] = [(x + left - ray.x) / dx, (x + right - ray.x) / dx];
  const [y1, y2] = [(y + bottom - ray.y) / dy, (y + top - ray.y) / dy];
  const [z1, z2] = [(z + back - ray.z) / dz, (z + front - ray.z) / dz];
  const [intoX, intoY, intoZ] = [Math.min(x1, x2), Math.min(y1, y2), Math.min(z1, z2)];
  const distance = Math.max(intoX, intoY, intoZ, 0);
  const end = Math.min(Math.max(x1, x2), Math.max(y1, y2), Math.max(z1, z2));
  // `distance` is NaN if the ray runs exactly in the plane of a side.
  if (!(distance <= end)) return;
  return { distance, side: distance === intoX ? 'x' : distance === intoZ ? 'z' : 'y' };
}
