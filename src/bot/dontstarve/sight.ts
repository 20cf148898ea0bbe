import type { Frame, Item, Thing } from './messages';

const HUNGRY = 0.35;

export interface Seen extends Thing {
  /** How many steps away. */
  away: number;
}

/** What she sees, put together from what has changed. */
export class Sight {
  private readonly things = new Map<number, Thing>();
  frame: Frame | undefined;
  /** What she had with her as long as she lived: the dead drop everything. */
  lastCarried: readonly Item[] = [];

  add(frame: Frame): void {
    const { full, self, ents, gone } = frame;
    if (self.hp > 0) this.lastCarried = [...self.inv, ...Object.values(self.equip)];
    if (full) this.things.clear();
    for (const guid of gone) this.things.delete(guid);
    for (const thing of ents) {
      this.things.set(thing.g, { ...thing, x: thing.x + self.x, z: thing.z + self.z });
    }
    // Until all has been told once, what changes tells nothing.
    if (full || this.frame) this.frame = frame;
  }

  /** The nearest first. */
  get around(): Seen[] {
    const { x, z } = this.frame?.self ?? { x: 0, z: 0 };
    return [...this.things.values()]
      .map((thing) => ({ ...thing, away: Math.hypot(thing.x - x, thing.z - z) }))
      .sort((a, b) => a.away - b.away);
  }

  /** How many of a thing she has with her. */
  count(prefab: string): number {
    return this.carried.filter(({ p }) => p === prefab).reduce((sum, { q }) => sum + q, 0);
  }

  /** Hungry, with nothing to eat: by herself her body only eats what she has. */
  get lacksFood(): boolean {
    const { hunger = 1, hungermax = 1 } = this.frame?.self ?? {};
    return hunger < HUNGRY * hungermax && !this.carried.some(({ f }) => f.includes('eat'));
  }

  get carried() {
    const { inv = [], equip = {} } = this.frame?.self ?? {};
    return [...inv, ...Object.values(equip)];
  }
}
