import type { Vec3 } from '../libraries';
import type { Self } from '../self';

/** No holes where somebody lives. */
const GARDEN = 9;
const SIGHT = 60;
const MOST = 600;
const FRESH_MS = 8000;

/** The land beyond everybody's garden, where she may dig for things. */
export class Outskirts {
  private looked: { at: number; homes: Vec3[] } | undefined;

  constructor(private readonly self: Self) {}

  /** What others have built around here. */
  get homes(): readonly Vec3[] {
    const { land, claims } = this.self;
    if (!this.looked || Date.now() - this.looked.at > FRESH_MS) {
      const homes = land.find(claims.made, SIGHT, MOST, (at) => !claims.isHers(at));
      this.looked = { at: Date.now(), homes };
    }
    return this.looked.homes;
  }

  has({ x, z }: Vec3): boolean {
    return this.homes.every(
      (home) => Math.abs(home.x - x) > GARDEN || Math.abs(home.z - z) > GARDEN,
    );
  }
}
