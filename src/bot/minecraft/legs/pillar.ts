import type { Bot } from 'mineflayer';

/** A jump is higher than a block for some ticks only, and she may have to begin another one. */
const ABOVE = 1.1;
const JUMP_TICKS = 24;

/**
 * Lets her stack blocks below her. By itself the search for a way sets them as soon as she jumps,
 * which no world allows while her feet are still there, and then waits for seconds.
 */
export function stackInJumps(bot: Bot): void {
  const placeBlock = bot.placeBlock.bind(bot);
  bot.placeBlock = async (against, side) => {
    const at = against.position.plus(side);
    const { position, onGround } = bot.entity;
    if (!onGround && position.floored().xzDistanceTo(at) === 0) {
      const isRising = () => bot.entity.velocity.y > 0 && bot.entity.position.y > at.y + ABOVE;
      for (let tick = 0; tick < JUMP_TICKS && !isRising(); tick++) await bot.waitForTicks(1);
      // Turning her head as people do would take longer than the jump.
      await bot.lookAt(at.offset(0.5, 0, 0.5), true);
    }
    return placeBlock(against, side);
  };
}
