import { once } from 'node:events';
import type { Bot } from 'mineflayer';
import type { Movements } from 'mineflayer-pathfinder';
import { load } from './squid';

/** Another person in the world, who does what a test says. */
export class Player {
  private constructor(readonly bot: Bot) {}

  static async join(port: number, username: string): Promise<Player> {
    const { createBot } = load('mineflayer') as typeof import('mineflayer');
    const { pathfinder, Movements } = load(
      'mineflayer-pathfinder',
    ) as typeof import('mineflayer-pathfinder');
    const bot = createBot({ host: '127.0.0.1', port, username, hideErrors: true });
    bot.loadPlugin(pathfinder);
    await once(bot, 'spawn');
    await bot.waitForChunksToLoad();
    const movements = new Movements(bot);
    movements.canDig = false;
    movements.canOpenDoors = true;
    movements.allow1by1towers = false;
    movements.scafoldingBlocks = [];
    seeWaysThroughDoors(movements);
    bot.pathfinder.setMovements(movements);
    bot.pathfinder.thinkTimeout = 20_000;
    const player = new Player(bot);
    bot.on('physicsTick', () => player.#openDoorAhead());
    return player;
  }

  #isOpening = false;

  async #openDoorAhead() {
    const { yaw, position } = this.bot.entity;
    if (this.#isOpening || !this.bot.pathfinder.isMoving()) return;
    const ahead = this.bot.blockAt(
      position.offset(-Math.sin(yaw) * 0.8, 0.5, -Math.cos(yaw) * 0.8),
    );
    if (!ahead?.name.endsWith('_door') || ahead.getProperties().open) return;
    this.#isOpening = true;
    await this.bot.activateBlock(ahead);
    await this.bot.waitForTicks(5);
    this.#isOpening = false;
  }

  say(text: string) {
    this.bot.chat(text);
  }

  /** Walks there, on whatever height the ground is. */
  async walkTo(x: number, z: number, within = 1): Promise<void> {
    const { goals } = load('mineflayer-pathfinder') as typeof import('mineflayer-pathfinder');
    await this.bot.pathfinder.goto(new goals.GoalNearXZ(x, z, within));
  }

  /** Walks into that very block. */
  async stepInto(x: number, y: number, z: number): Promise<void> {
    const { goals } = load('mineflayer-pathfinder') as typeof import('mineflayer-pathfinder');
    await this.bot.pathfinder.goto(new goals.GoalBlock(x, y, z));
  }
}

/** The library takes doors for walls. */
function seeWaysThroughDoors(movements: Movements) {
  const getBlock = movements.getBlock.bind(movements);
  movements.getBlock = (...at) => {
    const block = getBlock(...at);
    return block.name?.endsWith('_door')
      ? Object.assign(block, { safe: true, physical: false, openable: false })
      : block;
  };
}
