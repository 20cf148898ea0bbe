import { isLeaves, isLog } from '../land/blocks';
import { Vec3 } from '../libraries';
import type { Self } from '../self';
import type { Plan } from './plans';

const NEAREST = 2;
const FARTHEST = 18;
const DIRECTIONS = 16;
const SLOPE = 4;
const HEADROOM = 4;
/** What filling or clearing one block of earth costs, in steps to walk. */
const EARTH_COST = 3;

/** Finds level, free ground near a place. Returns `undefined` if there is none. */
export function siteFor({ width, depth }: Plan, near: Vec3, self: Self): Vec3 | undefined {
  let best: { corner: Vec3; cost: number } | undefined;
  for (let radius = NEAREST; radius <= FARTHEST; radius += 2) {
    if (best && best.cost <= radius) break;
    for (let turn = 0; turn < DIRECTIONS; turn++) {
      const angle = (turn / DIRECTIONS) * 2 * Math.PI;
      const x = Math.round(near.x + Math.cos(angle) * (radius + width / 2) - width / 2);
      const z = Math.round(near.z + Math.sin(angle) * (radius + depth / 2) - depth / 2);
      const level = levelOf({ x, z, width, depth }, near.y, self);
      if (!level) continue;
      const cost = radius + level.earth * EARTH_COST;
      if (!best || cost < best.cost) best = { corner: new Vec3(x, level.floor, z), cost };
    }
  }
  return best?.corner;
}

interface Ground {
  x: number;
  z: number;
  width: number;
  depth: number;
}

/**
 * Returns the best height for a floor, and how much earth has to be moved. One step around the
 * floor is included.
 */
function levelOf({ x, z, width, depth }: Ground, y: number, self: Self) {
  const heights: number[] = [];
  for (let dx = -1; dx <= width; dx++) {
    for (let dz = -1; dz <= depth; dz++) {
      const top = topOf(x + dx, Math.floor(y), z + dz, self);
      if (top === undefined) return undefined;
      heights.push(top);
    }
  }
  heights.sort((one, other) => one - other);
  const level = heights[heights.length >> 1] ?? 0;
  if (heights.some((top) => Math.abs(top - level) > 1)) return undefined;
  return { floor: level + 1, earth: heights.filter((top) => top !== level).length };
}

/** Returns the height of the ground; `undefined` where she shouldn't build. */
function topOf(x: number, y: number, z: number, self: Self): number | undefined {
  const { bot, claims, company } = self;
  for (let top = y + SLOPE; top > y - SLOPE - 1; top--) {
    const block = bot.blockAt(new Vec3(x, top, z), false);
    if (!block || /water|lava/.test(block.name)) return undefined;
    if (isLog(block.name) || isLeaves(block.name)) return undefined;
    if (block.boundingBox !== 'block') continue;
    const isStoodOn = company.others.some(([, { position }]) => {
      const feet = position.floored();
      return feet.x === x && feet.z === z;
    });
    const isFree = [1, 2, HEADROOM].every((up) => {
      const above = bot.blockAt(new Vec3(x, top + up, z), false);
      return above && above.boundingBox !== 'block' && !isLeaves(above.name) && !isLog(above.name);
    });
    return isStoodOn || !isFree || claims.isYard(block.position) ? undefined : top;
  }
  return undefined;
}
