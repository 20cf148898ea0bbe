import type { Bot } from 'mineflayer';

/** She is higher than a block for only some ticks. She may need a second jump. */
const ABOVE = 1.1;
const JUMP_TICKS = 24;

/**
 * Lets her stack blocks below her. The pathfinder places a block as soon as she jumps. The game
 * refuses that while her feet are there.
 */
export function stackInJumps(bot: Bot): void {
  const placeBlock = bot.placeBlock.bind(bot);
  bot.placeBlock = async (against, side) => {
    const at = against.position.plus(side);
    const { position, onGround } = bot.entity;
    if (!onGround && position.floored().xzDistanceTo(at) === 0) {
      const isRising = () => bot.entity.velocity.y > 0 && bot.entity.position.y > at.y + ABOVE;
      for (let tick = 0; tick < JUMP_TICKS && !isRising(); tick++) await bot.waitForTicks(1);
      // A smooth turn of the head would take longer than the jump.
      await bot.lookAt(at.offset(0.5, 0, 0.5), true);
    }
    return placeBlock(against, side);
  };
}
