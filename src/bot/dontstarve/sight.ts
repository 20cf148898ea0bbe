import type { Frame, Item, Thing } from './messages';

const HUNGRY = 0.35;

export interface Seen extends Thing {
  /** The distance in steps. */
  away: number;
}

/** What her body sees, updated from the changes that the game sends. */
export class Sight {
  private readonly things = new Map<number, Thing>();
  frame: Frame | undefined;
  /** What she carried while she last lived. The dead drop everything. */
  lastCarried: readonly Item[] = [];

  add(frame: Frame): void {
    const { full, self, ents, gone } = frame;
    if (self.hp > 0) this.lastCarried = [...self.inv, ...Object.values(self.equip)];
    if (full) this.things.clear();
    for (const guid of gone) this.things.delete(guid);
    for (const thing of ents) {
      this.things.set(thing.g, { ...thing, x: thing.x + self.x, z: thing.z + self.z });
    }
    // Changes are useless until everything has been sent once.
    if (full || this.frame) this.frame = frame;
  }

  /** The things around her, the nearest first. */
  get around(): Seen[] {
    const { x, z } = this.frame?.self ?? { x: 0, z: 0 };
    return [...this.things.values()]
      .map((thing) => ({ ...thing, away: Math.hypot(thing.x - x, thing.z - z) }))
      .sort((a, b) => a.away - b.away);
  }

  /** Returns how many of an item she carries. */
  count(prefab: string): number {
    return this.carried.filter(({ p }) => p === prefab).reduce((sum, { q }) => sum + q, 0);
  }

  /** Whether she is hungry and carries no food. Her body eats only what it has. */
  get lacksFood(): boolean {
    const { hunger = 1, hungermax = 1 } = this.frame?.self ?? {};
    return hunger < HUNGRY * hungermax && !this.carried.some(({ f }) => f.includes('eat'));
  }

  get carried() {
    const { inv = [], equip = {} } = this.frame?.self ?? {};
    return [...inv, ...Object.values(equip)];
  }
}
