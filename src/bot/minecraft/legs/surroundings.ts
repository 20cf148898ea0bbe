import { type Goal, Move, type Movements, Vec3 } from '../libraries';

const AROUND = [-1, 0, 1]
  .flatMap((x) => [-1, 0, 1].map((z) => [x, z] as const))
  .filter(([x, z]) => x || z);
/** A place with more ground than this isn't a hole. */
const HOLE_STEPS = 60;
/** The most ground that a closed cave or a mine has. */
export const MINE_STEPS = 1500;
const ROOM_STEPS = 350;
const MAX_DROP = 3;

const keyOf = (x: number, y: number, z: number) => `${x},${y},${z}`;

/**
 * Returns all cells that can be reached from here on foot. `undefined` if there are too many for a
 * hole.
 */
export function holeAt(
  from: Vec3,
  moves: Movements,
  maxSteps = HOLE_STEPS,
): Set<string> | undefined {
  const seen = new Set<string>();
  const next: Move[] = [new Move(from.x, from.y, from.z, 0, 0)];
  for (let at = next.pop(); at; at = next.pop()) {
    if (seen.has(at.hash)) continue;
    seen.add(at.hash);
    if (seen.size > maxSteps) return undefined;
    next.push(...moves.getNeighbors(at));
  }
  return seen;
}

/**
 * Whether a goal's surroundings are closed off. Searching from the goal finds that much faster than
 * searching from her side.
 */
export function isEnclosed(goal: Goal, from: Vec3, moves: Movements): boolean {
  const { x, y, z, rangeSq = 0 } = goal as Goal & Partial<Vec3> & { rangeSq?: number };
  if (x === undefined || y === undefined || z === undefined) return false;
  const at = (x: number, y: number, z: number) => moves.getBlock(new Vec3(x, y, z), 0, 0, 0);
  const hasRoom = (x: number, y: number, z: number) => {
    const feet = at(x, y, z);
    const ground = at(x, y - 1, z);
    const isHeld = ground.physical || feet.liquid || feet.climbable;
    return (feet.safe || feet.liquid) && at(x, y + 1, z).safe && isHeld;
  };
  const isHolding = (x: number, y: number, z: number) => {
    const { climbable, liquid } = at(x, y, z);
    return climbable || liquid;
  };
  const seen = new Set<string>();
  const next: [number, number, number][] = [];
  const reach = Math.ceil(Math.sqrt(rangeSq));
  const [gx, gy, gz] = [x, y, z].map(Math.floor) as [number, number, number];
  for (let x = gx - reach; x <= gx + reach; x++) {
    for (let y = gy - reach; y <= gy + reach; y++) {
      for (let z = gz - reach; z <= gz + reach; z++) {
        if (goal.isEnd(new Move(x, y, z, 0, 0)) && hasRoom(x, y, z)) next.push([x, y, z]);
      }
    }
  }
  const home = keyOf(from.x, from.y, from.z);
  for (let spot = next.pop(); spot; spot = next.pop()) {
    const [x, y, z] = spot;
    const key = keyOf(x, y, z);
    if (seen.has(key)) continue;
    seen.add(key);
    if (key === home || seen.size > ROOM_STEPS) return false;
    for (const [dx, dz] of AROUND) {
      for (let dy = -1; dy <= MAX_DROP; dy++) {
        if (hasRoom(x + dx, y + dy, z + dz)) next.push([x + dx, y + dy, z + dz]);
      }
    }
    if (isHolding(x, y + 1, z)) next.push([x, y + 1, z]);
    if (isHolding(x, y - 1, z)) next.push([x, y - 1, z]);
  }
  return true;
}
