import type { Bot } from 'mineflayer';
import type { Entity } from 'prismarine-entity';
import { isLeaves } from './land/blocks';
import { SIDES } from './legs/moves';
import type { Vec3 } from './libraries';

const EYES = 1.62;
const ROOF = 6;

export const distanceFrom = ({ entity }: Bot, { position }: Entity): number =>
  position.distanceTo(entity.position);

/** Sorts entities by their distance to her. */
export const byDistance = (bot: Bot) => (a: Entity, b: Entity) =>
  distanceFrom(bot, a) - distanceFrom(bot, b);

/** Whether nothing is between her eyes and a block. */
export function seesBlock({ world, entity }: Bot, place: Vec3): boolean {
  const eyes = entity.position.offset(0, EYES, 0);
  const look = place.offset(0.5, 0.5, 0.5).minus(eyes);
  const distance = look.norm();
  const hit = world.raycast(eyes, look.scaled(1 / distance), distance) as { position: Vec3 } | null;
  // Without a hit the block is visible too: rays pass through lava and beside an open door.
  return hit === null || hit.position.equals(place);
}

/**
 * Whether nothing solid is between her eyes and somebody. With `from`, she is taken to stand there.
 */
export function sees(
  bot: Bot,
  { position, height = 1.8 }: Pick<Entity, 'position'> & Partial<Entity>,
  from = bot.entity.position,
): boolean {
  const eyes = from.offset(0, EYES, 0);
  const look = position.offset(0, height * 0.8, 0).minus(eyes);
  const distance = look.norm();
  return distance < 0.5 || !bot.world.raycast(eyes, look.scaled(1 / distance), distance);
}

/** Whether a roof or rock is above a place. */
export function isCovered({ blockAt }: Bot, place: Vec3): boolean {
  for (let up = 2; up <= ROOF; up++) {
    const block = blockAt(place.offset(0, up, 0), false);
    if (block?.boundingBox === 'block' && !isLeaves(block.name)) return true;
  }
  return false;
}

/** Whether a place is in a doorway or below the edge of a roof. */
function isInDoorway(bot: Bot, place: Vec3): boolean {
  const isIn = isCovered(bot, place);
  return SIDES.some(([x, z]) => isCovered(bot, place.offset(x, 0, z)) !== isIn);
}

/** Whether she is in the same room as somebody. With `from`, she is taken to stand there. */
export const isInSameRoom = (bot: Bot, { position }: Entity, from = bot.entity.position): boolean =>
  sees(bot, { position }, from) &&
  (isCovered(bot, from) === isCovered(bot, position) || isInDoorway(bot, position));
