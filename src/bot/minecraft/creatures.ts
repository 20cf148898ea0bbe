import type { Bot } from 'mineflayer';
import type { Entity } from 'prismarine-entity';
import type { Company } from './company';
import { byDistance, distanceFrom, sees } from './sight';

const HOSTILE = new Set(
  'zombie husk drowned zombie_villager skeleton stray bogged parched spider cave_spider creeper witch slime phantom pillager vindicator evoker vex ravager illusioner blaze magma_cube silverfish endermite guardian elder_guardian hoglin zoglin piglin_brute wither_skeleton creaking breeze warden giant'.split(
    ' ',
  ),
);
const TAME = new Set(
  'cow mooshroom pig sheep chicken rabbit horse donkey mule llama trader_llama camel goat fox wolf cat ocelot parrot bee turtle panda frog axolotl sniffer armadillo polar_bear strider squid glow_squid dolphin villager wandering_trader iron_golem snow_golem allay enderman piglin zombified_piglin zombie_pigman'.split(
    ' ',
  ),
);

const NEAR_HER = 7;
const NEAR_PLAYER = 6;
const HELP_STEPS = 16;
const LEVEL = 4;
/** How long a creature that hit her counts as hostile. */
const GRUDGE_MS = 20_000;

/** Returns a creature's kind. Older versions write "CaveSpider". */
export const kindOf = ({ name = '' }: Entity): string =>
  name.replace(/(?<=[a-z])(?=[A-Z])/g, '_').toLowerCase();

export const isHostile = (creature: Entity): boolean => HOSTILE.has(kindOf(creature));
/** Whether it leaves people alone unless provoked. */
export const isTame = (creature: Entity): boolean => TAME.has(kindOf(creature));

/** The creatures around her, without people. */
export class Creatures {
  /** Dead creatures stay in the world for a second. */
  private readonly dead = new WeakSet<Entity>();
  private readonly foes = new WeakMap<Entity, number>();

  constructor(
    private readonly bot: Bot,
    private readonly company: Company,
  ) {
    bot.on('entityDead', (creature) => void this.dead.add(creature));
  }

  get all(): Entity[] {
    return Object.values(this.bot.entities)
      .filter((one) => (isHostile(one) || isTame(one)) && this.isAlive(one))
      .sort(byDistance(this.bot));
  }

  /** Returns all creatures that words such as "the cows" mean, the nearest first. */
  named(words: string): Entity[] {
    const kind = words
      .trim()
      .toLowerCase()
      .replace(/^(a|an|the) /, '')
      .replace(/s$/, '')
      .replaceAll(' ', '_');
    return this.all.filter((one) => kindOf(one) === kind);
  }

  /** Whether it is in sight and alive. */
  isAlive(one: Entity): boolean {
    return this.bot.entities[one.id] === one && !this.isDead(one);
  }

  isDead(one: Entity): boolean {
    return this.dead.has(one);
  }

  /** Finds out who hit her. The nearest creature then counts as hostile for a while. */
  findAttacker(): void {
    const [nearest] = this.all.filter((one) => distanceFrom(this.bot, one) < 3);
    if (nearest && !isHostile(nearest)) this.foes.set(nearest, Date.now() + GRUDGE_MS);
  }

  /** The creatures that may attack her or the player, the nearest first. */
  get threats(): Entity[] {
    const { bot, company } = this;
    const { player } = company;
    return this.all.filter((one) => {
      const isFoe = isHostile(one) || (this.foes.get(one) ?? 0) > Date.now();
      if (!isFoe || Math.abs(one.position.y - bot.entity.position.y) > LEVEL) return false;
      const distance = distanceFrom(bot, one);
      const isAfterPlayer =
        player !== undefined &&
        distance < HELP_STEPS &&
        one.position.distanceTo(player.position) < NEAR_PLAYER;
      return (distance < NEAR_HER || isAfterPlayer) && sees(bot, one);
    });
  }
}
