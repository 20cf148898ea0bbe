import { once } from 'node:events';
import type { Bot } from 'mineflayer';
import type { Movements } from 'mineflayer-pathfinder';
import type { Vec3 } from 'vec3';
import { load } from './squid';

/** Another player in the world, controlled by a test. */
export class Player {
  private constructor(readonly bot: Bot) {}

  /**
   * `open` makes the world open a door, because using hands would turn the player away from the
   * path.
   */
  static async join(
    port: number,
    username: string,
    open: (door: Vec3) => Promise<void>,
  ): Promise<Player> {
    const { createBot } = load('mineflayer') as typeof import('mineflayer');
    const { pathfinder, Movements } = load(
      'mineflayer-pathfinder',
    ) as typeof import('mineflayer-pathfinder');
    const bot = createBot({ host: '127.0.0.1', port, username, hideErrors: true });
    bot.loadPlugin(pathfinder);
    await once(bot, 'spawn');
    // The server puts new players back to where they appeared, and would undo an earlier move.
    await once(bot, 'forcedMove');
    await bot.waitForChunksToLoad();
    const movements = new Movements(bot);
    movements.canDig = false;
    movements.canOpenDoors = true;
    movements.allow1by1towers = false;
    movements.scafoldingBlocks = [];
    planThroughDoors(movements);
    bot.pathfinder.setMovements(movements);
    bot.pathfinder.thinkTimeout = 20_000;
    // Search without a break: after one, the library may stop beside the goal and wait forever.
    bot.pathfinder.tickTimeout = 20_000;
    let way: readonly Vec3[] = [];
    bot.on('path_update', ({ path }) => {
      way = path as unknown as Vec3[];
    });
    let isOpening = false;
    bot.on('physicsTick', async () => {
      const door = isOpening ? undefined : way.find((step) => isClosedDoor(bot, step));
      if (!door || !bot.pathfinder.isMoving()) return;
      isOpening = true;
      await open(door);
      await bot.waitForTicks(5);
      isOpening = false;
    });
    return new Player(bot);
  }

  say(text: string) {
    this.bot.chat(text);
  }

  whisper(to: string, text: string) {
    this.bot.whisper(to, text);
  }

  /** Walks to a place, whatever the height of the ground. */
  async walkTo(x: number, z: number, within = 1): Promise<void> {
    const { goals } = load('mineflayer-pathfinder') as typeof import('mineflayer-pathfinder');
    await this.bot.pathfinder.goto(new goals.GoalNearXZ(x, z, within));
  }

  /** Walks exactly into a block. */
  async stepInto(x: number, y: number, z: number): Promise<void> {
    const { goals } = load('mineflayer-pathfinder') as typeof import('mineflayer-pathfinder');
    await this.bot.pathfinder.goto(new goals.GoalBlock(x, y, z));
  }
}

/** Returns whether a closed door is there, within reach. */
function isClosedDoor({ entity, blockAt }: Bot, at: Vec3): boolean {
  if (at.distanceTo(entity.position) > 2.5) return false;
  const block = blockAt(at);
  return Boolean(block?.name.endsWith('_door') && !block.getProperties().open);
}

/** Makes the path finder plan through doors, which the library treats as walls. */
function planThroughDoors(movements: Movements) {
  const getBlock = movements.getBlock.bind(movements);
  movements.getBlock = (...at) => {
    const block = getBlock(...at);
    return block.name?.endsWith('_door')
      ? Object.assign(block, { safe: true, physical: false, openable: false })
      : block;
  };
}
