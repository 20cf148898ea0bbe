import type { Coat } from './colours';
import type { Hit, Ray } from './rays';

/** From this distance on, patterns would only flicker. */
const PLAIN_FROM = 26;

/** Returns a random number from 0 to 1, always the same for one place. */
function chance(x: number, y: number, z: number): number {
  let hash = (x * 374_761_393 + y * 1_103_515_245 + z * 668_265_263) | 0;
  hash = (hash ^ (hash >>> 13)) * 1_274_126_177;
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

const part = (value: number) => value - Math.floor(value);

/**
 * Returns the point just inside the surface. Both sides of an edge then belong to the same block.
 */
function spotOf(ray: Ray, { distance }: Hit) {
  const inside = distance + 0.001;
  const [x, y, z] = [ray.x + ray.dx * inside, ray.y + ray.dy * inside, ray.z + ray.dz * inside];
  return { x, y, z, noise: chance(Math.floor(x * 8), Math.floor(y * 8), Math.floor(z * 8)) };
}

/** Whether one sees through there, between two leaves. */
export const isGap = (ray: Ray, hit: Hit): boolean => spotOf(ray, hit).noise < 0.5;

/** Returns the brightness of a point on a surface. "spot" means the pattern's colour. */
export function toneOf(coat: Coat, ray: Ray, hit: Hit): number | 'spot' {
  const { distance, side } = hit;
  if (distance > PLAIN_FROM) return 1;
  const { x, y, z, noise } = spotOf(ray, hit);
  const across = part(side === 'x' ? z : x);
  const up = part(side === 'y' ? z : y);
  const isEdge = distance < 12 && (across < 0.04 || up < 0.04);
  const tone = (0.93 + noise * 0.12) * (isEdge ? 0.88 : 1);
  switch (coat.grain) {
    case 'ore':
      return noise > 0.72 ? 'spot' : tone;
    case 'turf':
      return side !== 'y' && up > 0.78 ? 'spot' : tone;
    case 'door':
      return Math.abs(across - 0.5) > 0.4 || Math.abs(up - 0.5) > 0.42 ? 'spot' : tone;
    case 'lid': {
      const isLatch = Math.abs(across - 0.5) < 0.08 && Math.abs(up - 0.6) < 0.12;
      return side !== 'y' && (Math.abs(up - 0.62) < 0.04 || isLatch) ? 'spot' : tone;
    }
    case 'mouth':
      return side !== 'y' && Math.abs(across - 0.5) < 0.3 && Math.abs(up - 0.3) < 0.18
        ? 'spot'
        : tone;
    case 'planks':
      return part(up * 4) < 0.16 ? tone * 0.8 : tone;
    case 'bark':
      return side !== 'y' && Math.floor(across * 8) % 2 ? tone * 0.82 : tone;
    case 'bricks':
      return part(up * 4) < 0.18 || part(across * 2 + Math.floor(up * 4) / 2) < 0.1
        ? tone * 0.8
        : tone;
    default:
      return tone;
  }
}
