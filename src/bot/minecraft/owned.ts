import type { Entity } from 'prismarine-entity';
import { ASK_FIRST } from '../allowed';
import { isHostile, kindOf } from './creatures';
import { Bag } from './hands/bag';
import { plain } from './land/blocks';
import type { Self } from './self';

const PET =
  /^(cat|wolf|parrot|horse|donkey|mule|llama|camel|allay|villager|wandering_trader|(iron|snow)_golem)$/;
/** The index of an animal's name tag in its metadata. */
const NAME = 2;

/** Items from deep mines. She digs there only if the player asks, so they are the player's. */
const PRECIOUS = /diamond|emerald|gold|netherite|lapis|redstone/;

export const isPrecious = (item: string): boolean => PRECIOUS.test(item);

/** How many of an item she carries for the player, who asked her to get it. */
export const fetchedFor = ({ bot, kept }: Self, name: string): number =>
  Math.min(kept.fetched.get(name) ?? 0, new Bag(bot).count([name]));

/**
 * Whether an item that she carries must be kept from guests, because it is the player's: a gift, or
 * what she has got for them.
 */
export const isEntrusted = (self: Self, name: string): boolean => {
  const { bot, company, kept } = self;
  const count = new Bag(bot).count([name]);
  if (count === 0 || !company.hasGuests()) return false;
  return kept.entrusted.has(name) || isPrecious(name) || fetchedFor(self, name) === count;
};

/** Whether an animal belongs to somebody: a pet, one with a name tag, or one beside a building. */
export const isOwned = ({ claims }: Self, animal: Entity): boolean =>
  Boolean((animal.metadata as unknown[])[NAME]) ||
  PET.test(kindOf(animal)) ||
  (!isHostile(animal) && claims.isYard(animal.position.floored()));

export const ownedAdvice = (kinds: readonly string[]): string =>
  `every ${kinds.map(plain).join(' or ')} around is somebody's: ${ASK_FIRST}`;
