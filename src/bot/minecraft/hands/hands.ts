import type { Bot } from 'mineflayer';
import type { Block } from 'prismarine-block';
import type { Item } from 'prismarine-item';
import { pause } from '../../../main/service/pause';
import { settlesWithin } from '../../../main/service/settlesWithin';
import { unlessAborted } from '../../../main/service/unlessAborted';
import { Failure } from '../../body';
import { plain } from '../land/blocks';
import type { Vec3 } from '../libraries';
import type { Self } from '../self';
import { Bag } from './bag';
import { Outskirts } from './outskirts';

const EYE = 1.62;
const REACH = 4.4;
/** She digs through at most this many blocks to reach another one. */
const MAX_HIDING = 6;
const TRIES = 4;
/** How often a reflex may interrupt one block: under water, she may need air before it breaks. */
const MAX_INTERRUPTIONS = 20;
/** How long a slow world may take to break a block after she has dug it. */
const BREAKS_MS = 8000;

const EMPTY = /^(air|cave_air|void_air|water|lava|bubble_column)$/;
/** Plants and snow that everybody may remove. */
const WEED =
  /^(short_|tall_?)?(dry_)?grass$|^(large_)?fern$|^dead_?bush$|^snow(_layer)?$|^leaf_litter$/;
const LIQUID = /^(water|lava|bubble_column)$/;
/** Blocks that open when clicked, unless she crouches. */
const OPENS = /table|furnace|chest|door|gate|bed$|barrel|anvil|lever|button|shulker|smoker|loom/;

/** The neighbours that a block can be placed against, the ground first. */
const SIDES = [
  [0, -1, 0],
  [1, 0, 0],
  [-1, 0, 0],
  [0, 0, 1],
  [0, 0, -1],
  [0, 1, 0],
] as const;

/** Returns the sides that hold a block of this kind: a ladder needs a wall. */
export const sidesFor = (item: string | null) => (item === 'ladder' ? SIDES.slice(1, 5) : SIDES);

/** Breaks and places blocks, and spares what belongs to others. */
export class Hands {
  readonly bag: Bag;
  readonly outskirts: Outskirts;
  /** The state numbers of lava. */
  private readonly lava = new Set<number>();

  constructor(readonly self: Self) {
    this.bag = new Bag(self.bot);
    this.outskirts = new Outskirts(self);
    for (const { name, minStateId = 0, maxStateId = 0 } of self.bot.registry.blocksArray) {
      if (!name.endsWith('lava')) continue;
      for (let state = minStateId; state <= maxStateId; state++) this.lava.add(state);
    }
  }

  get eye(): Vec3 {
    return this.self.bot.entity.position.offset(0, EYE, 0);
  }

  reaches = (at: Vec3) => this.eye.distanceTo(at.offset(0.5, 0.5, 0.5)) < REACH;

  async hold(item: Item): Promise<void> {
    if (this.self.bot.heldItem?.type !== item.type) await this.self.bot.equip(item, 'hand');
  }

  /** Whether lava is this close. */
  isHot({ x, y, z }: Vec3, radius = 1): boolean {
    const { land } = this.self;
    for (let dx = -radius; dx <= radius; dx++) {
      for (let dy = -radius; dy <= radius; dy++) {
        for (let dz = -radius; dz <= radius; dz++) {
          if (this.lava.has(land.state(x + dx, y + dy, z + dz))) return true;
        }
      }
    }
    return false;
  }

  /** Breaks a block. Refuses if it belongs to others, unless `isAllowed`. */
  async dig(at: Vec3, signal: AbortSignal, { isAllowed = false } = {}): Promise<void> {
    const { bot, claims, legs } = this.self;
    for (let tries = 0, interruptions = 0; ; ) {
      await legs.untilFree(signal);
      const block = bot.blockAt(at);
      if (!block || EMPTY.test(block.name)) return;
      if (!isAllowed && !WEED.test(block.name) && !claims.mayDig(block)) {
        throw new Failure('refused', `the ${plain(block.name)} there is somebody's`);
      }
      if (this.isHot(at)) throw new Failure('refused', 'there is lava right behind it');
      await this.takeToolFor(block);
      await legs.land(signal);
      const stop = () => bot.stopDigging();
      const broken = watchBreaking(bot, at);
      signal.addEventListener('abort', stop);
      try {
        await unlessAborted(bot.dig(block, true), signal);
        await unlessAborted(settlesWithin(broken.promise, BREAKS_MS), signal);
        return;
      } catch {
        signal.throwIfAborted();
        if (legs.isReflexRunning) interruptions++;
        else tries++;
        if (tries === TRIES || interruptions === MAX_INTERRUPTIONS) {
          throw new Failure('error', `the ${plain(block.name)} won't break`);
        }
        await pause(100, signal);
      } finally {
        signal.removeEventListener('abort', stop);
        broken.end();
      }
    }
  }

  /** Breaks a block, and before it those that are in front of it. */
  async mine(at: Vec3, signal: AbortSignal): Promise<void> {
    const { world } = this.self.bot;
    for (let hidden = 0; hidden < MAX_HIDING; hidden++) {
      const { eye } = this;
      const direction = at.offset(0.5, 0.5, 0.5).minus(eye);
      const hit = world.raycast(eye, direction.normalize(), MAX_HIDING) as Block | null;
      if (!hit || hit.position.equals(at)) return this.dig(at, signal);
      await this.dig(hit.position, signal);
    }
    throw new Failure('no_path', 'it is buried too deep');
  }

  /** Takes the fastest tool. The library would choose any item if no tool helps. */
  private async takeToolFor(block: Block): Promise<void> {
    const { bot } = this.self;
    const time = (type: number | null) =>
      block.digTime(type, false, false, false, [], bot.entity.effects);
    const best = this.bag.tools.sort((one, other) => time(one.type) - time(other.type))[0];
    if (best && time(best.type) < time(null)) await this.hold(best);
  }

  /** Places one of these blocks. */
  async place(at: Vec3, names: readonly string[], signal: AbortSignal): Promise<void> {
    const { bot, legs } = this.self;
    await legs.untilFree(signal);
    const there = bot.blockAt(at);
    if (there && names.includes(there.name)) return;
    if (there && !EMPTY.test(there.name)) await this.dig(at, signal);
    const item = this.bag.find(names);
    if (!item) throw new Failure('missing_materials', `you have no ${plain(names[0] ?? '')} left`);
    await this.hold(item);
    const solid = sidesFor(item.name)
      .map(([x, y, z]) => bot.blockAt(at.offset(x, y, z)))
      .filter((block) => block?.boundingBox === 'block' && !block.name.endsWith('ladder'));
    const against = solid.find((block) => !OPENS.test(block?.name ?? '')) ?? solid[0];
    if (!against) throw new Failure('refused', 'there is nothing to build against');
    const crouches = OPENS.test(against.name);
    if (crouches) bot.setControlState('sneak', true);
    try {
      await unlessAborted(bot.placeBlock(against, at.minus(against.position)), signal);
    } catch {
      signal.throwIfAborted();
      if (bot.blockAt(at)?.type === there?.type) {
        throw new Failure('error', `the ${plain(item.name)} won't stay there`);
      }
    } finally {
      if (crouches) bot.setControlState('sneak', false);
    }
  }

  /** Places a block beside her and returns where. `tries` is called before each attempt. */
  async putDown(
    name: string,
    signal: AbortSignal,
    tries: (spot: Vec3) => void = () => {},
  ): Promise<Vec3> {
    const { bot, claims } = this.self;
    const feet = bot.entity.position.floored();
    for (const spot of spotsAround(feet)) {
      if (!this.isFree(spot)) continue;
      tries(spot);
      try {
        await this.place(spot, [name], signal);
        return spot;
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
      }
    }
    // In a narrow hole, make a niche.
    for (const [x, y, z] of SIDES.slice(1, 5)) {
      const spot = feet.offset(x, y, z);
      if (!claims.mayDig(bot.blockAt(spot))) continue;
      tries(spot);
      try {
        await this.dig(spot, signal);
        await this.place(spot, [name], signal);
        return spot;
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
      }
    }
    throw new Failure('refused', `there is no room here for a ${plain(name)}`);
  }

  private isFree(at: Vec3): boolean {
    const { bot } = this.self;
    const [here, above, below] = [0, 1, -1].map((y) => bot.blockAt(at.offset(0, y, 0)));
    if (here?.boundingBox !== 'empty' || LIQUID.test(here.name)) return false;
    if (above?.boundingBox !== 'empty' || below?.boundingBox !== 'block') return false;
    return !this.self.claims.isBuilt(here) && !this.isOccupied(at);
  }

  /** Whether somebody stands there, so that no block can be placed. */
  isOccupied(at: Vec3): boolean {
    return Object.values(this.self.bot.entities).some(({ name, type, position, width, height }) => {
      if (name === 'item' || type === 'object') return false;
      const half = 0.5 + (width || 0.6) / 2;
      const isBeside =
        Math.abs(position.x - at.x - 0.5) >= half || Math.abs(position.z - at.z - 0.5) >= half;
      return !isBeside && position.y < at.y + 1 && position.y + (height || 1.8) > at.y;
    });
  }
}

/**
 * Returns a promise for the moment when the world breaks a block, and so drops its item. The
 * library's `dig` doesn't wait for that: it shows the block as broken once she has dug long enough.
 */
function watchBreaking(bot: Bot, at: Vec3): { promise: Promise<void>; end: () => void } {
  let end = () => {};
  const promise = new Promise<void>((resolve) => {
    let isShown = false;
    const watch = (_before: Block | null, after: Block | null) => {
      if (!after?.position.equals(at)) return;
      const isGone = EMPTY.test(after.name);
      // While she still digs, the library hasn't shown anything yet.
      if (isShown || (isGone && bot.targetDigBlock)) resolve();
      isShown ||= isGone;
    };
    bot.on('blockUpdate', watch);
    end = () => bot.off('blockUpdate', watch);
  });
  return { promise, end };
}

/** Returns the places around her feet. Those level with them come first. */
function* spotsAround(feet: Vec3): Generator<Vec3> {
  for (const radius of [2, 1, 3]) {
    for (const y of [0, -1, 1]) {
      for (let x = -radius; x <= radius; x++) {
        for (let z = -radius; z <= radius; z++) {
          if (Math.max(Math.abs(x), Math.abs(z)) === radius) yield feet.offset(x, y, z);
        }
      }
    }
  }
}
