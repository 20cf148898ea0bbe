import type { Block } from 'prismarine-block';
import { Failure } from '../../body';
import { plain } from '../land/blocks';
import { pickUp } from '../legs/pickUp';
import { goals, type Vec3 } from '../libraries';
import type { Hands } from './hands';

const NEAR = 24;

/** Crafting tables and furnaces: those around her, and her own, which she takes along. */
export class Stations {
  private readonly ownStations = new Map<string, { name: string; at: Vec3 }>();
  private readonly avoided = new Set<string>();

  constructor(private readonly hands: Hands) {}

  private around(name: string): Vec3 | undefined {
    const { bot, land } = this.hands.self;
    const type = bot.registry.blocksByName[name]?.id;
    if (type === undefined) return undefined;
    return land.find([type], NEAR, 1, (at) => !this.avoided.has(`${at}`))[0];
  }

  has = (name: string) => this.around(name) !== undefined;

  /** Uses another one from now on. */
  avoid(at: Vec3): void {
    this.avoided.add(`${at}`);
  }

  /** Goes to a station, or places the one in her bag. */
  async goTo(name: string, signal: AbortSignal): Promise<Block> {
    const { bot, legs } = this.hands.self;
    for (let at = this.around(name); at; at = this.around(name)) {
      try {
        const goal = new goals.GoalLookAtBlock(at, bot.world, { reach: 3.5 });
        await legs.go(goal, { withinMs: 25_000, signal });
        const block = bot.blockAt(at);
        if (block?.name === name) return block;
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
      }
      this.avoid(at);
    }
    const note = (at: Vec3) => void this.ownStations.set(`${at}`, { name, at });
    const at = await this.hands.putDown(name, signal, note);
    const block = bot.blockAt(at);
    if (block?.name !== name) throw new Failure('error', `the ${plain(name)} won't stay there`);
    return block;
  }

  /** Takes her own stations back into her bag. */
  async packUp(signal: AbortSignal): Promise<void> {
    const { self } = this.hands;
    for (const [key, { name, at }] of this.ownStations) {
      const isThere = self.bot.blockAt(at)?.name === name && self.claims.isHers(at);
      // Without a pickaxe, she would destroy a furnace.
      const { harvestTools } = self.bot.registry.blocksByName[name] ?? {};
      const canTake = !harvestTools || this.hands.bag.items.some(({ type }) => harvestTools[type]);
      if (isThere && canTake && at.distanceTo(self.bot.entity.position) < NEAR) {
        try {
          if (!this.hands.reaches(at)) await self.legs.near(at, 2, { withinMs: 15_000, signal });
          await this.hands.dig(at, signal);
          await pickUp(self, { names: [name], within: 5, signal });
        } catch (error) {
          if (!(error instanceof Failure)) throw error;
        }
      }
      this.ownStations.delete(key);
    }
  }
}
