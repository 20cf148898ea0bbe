import type { Vec3 } from '../libraries';
import type { Self } from '../self';

/** How far from a home she digs no holes. */
const GARDEN = 9;
const SIGHT = 60;
const MAX_BLOCKS = 600;
const FRESH_MS = 8000;

const columnOf = ({ x, z }: { x: number; z: number }) => `${Math.floor(x)},${Math.floor(z)}`;

/** The land beyond everybody's garden, where she may dig. */
export class Outskirts {
  private looked: { at: number; homes: Vec3[]; gardens: Set<string> } | undefined;

  constructor(private readonly self: Self) {}

  /** What others have built around here. */
  get homes(): readonly Vec3[] {
    return this.look().homes;
  }

  has = (at: Vec3): boolean => !this.look().gardens.has(columnOf(at));

  private look() {
    if (this.looked && Date.now() - this.looked.at < FRESH_MS) return this.looked;
    const { land, claims } = this.self;
    const homes = land.find(claims.made, SIGHT, MAX_BLOCKS, (at) => !claims.isHers(at));
    const columns = new Map(homes.map((home) => [columnOf(home), home]));
    const gardens = new Set<string>();
    for (const { x, z } of columns.values()) {
      for (let dx = -GARDEN; dx <= GARDEN; dx++) {
        for (let dz = -GARDEN; dz <= GARDEN; dz++) gardens.add(columnOf({ x: x + dx, z: z + dz }));
      }
    }
    this.looked = { at: Date.now(), homes, gardens };
    return this.looked;
  }
}
