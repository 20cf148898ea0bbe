import type { Bot } from 'mineflayer';
import type { Entity } from 'prismarine-entity';
import type { Vec3 } from './libraries';

const EYES = 1.62;

export const farFrom = ({ entity }: Bot, { position }: Entity): number =>
  position.distanceTo(entity.position);

/** The nearest first. */
export const byDistance = (bot: Bot) => (a: Entity, b: Entity) => farFrom(bot, a) - farFrom(bot, b);

/** Whether nothing is between her eyes and a block. */
export function seesBlock({ world, entity }: Bot, place: Vec3): boolean {
  const eyes = entity.position.offset(0, EYES, 0);
  const look = place.offset(0.5, 0.5, 0.5).minus(eyes);
  const hit = world.raycast(eyes, look.normalize(), Math.ceil(eyes.distanceTo(place)) + 1);
  return (hit as { position: Vec3 } | null)?.position.equals(place) ?? false;
}

/** Whether nothing solid is between her eyes and somebody. */
export function sees(
  bot: Bot,
  { position, height = 1.8 }: Pick<Entity, 'position' | 'height'>,
): boolean {
  const eyes = bot.entity.position.offset(0, EYES, 0);
  const look = position.offset(0, height * 0.8, 0).minus(eyes);
  const far = look.norm();
  return far < 0.5 || !bot.world.raycast(eyes, look.scaled(1 / far), far);
}
