import type { Bot } from 'mineflayer';
import { nodeAt } from './legs/legs';

/** The parts of the connection that the library's types lack. */
interface Connection {
  chat(line: string): void;
  write(packet: string, fields: Record<string, unknown>): void;
}

/**
 * Corrects errors of the game's libraries before a bot joins. Each correction names its repair
 * there, and can go once the pack has it.
 */
export function correctLibraries(bot: Bot): void {
  const connection = bot._client as unknown as Connection;
  const write = connection.write.bind(connection);
  connection.write = (packet, fields) => write(packet, correctPacket(packet, fields));

  // The game kicks players who confirm others' lines wrongly. Unsigned commands confirm none, but
  // the library counts them as a confirmation (node-minecraft-protocol, pull request 1525).
  bot._client.once('playerJoin', () => {
    if (!bot.supportFeature('seperateSignedChatCommandPacket')) return;
    const chat = connection.chat.bind(connection);
    connection.chat = (line) =>
      line.startsWith('/') ? write('chat_command', { command: line.slice(1) }) : chat(line);
  });

  // The library moves the steps of an unfinished search to the middle of their blocks, and then
  // searches on from these. So it overlooked goals, or ended beside them. Let it walk along copies.
  let hasPath = false;
  bot.on('path_update', (search) => {
    hasPath = search.status === 'success';
    if (search.status !== 'partial') return;
    const steps = search.path;
    search.path = steps.map((step) => Object.assign(Object.create(step), step));
    for (const step of steps) {
      const [x = 0, y = 0, z = 0] = step.hash.split(',').map(Number);
      Object.assign(step, { x, y, z });
    }
  });

  // At the end of its path, the library stands still if the one whom it follows has moved on only a
  // little since the search (mineflayer-pathfinder, issue 273).
  let isDynamic = false;
  bot.on('goal_updated', (_goal, isDynamicNow) => {
    isDynamic = isDynamicNow;
    hasPath = false;
  });
  bot.on('physicsTick', () => {
    const { pathfinder, entity } = bot;
    if (!hasPath || !pathfinder.goal || pathfinder.isMoving()) return;
    if (!pathfinder.goal.isEnd(nodeAt(entity.position)))
      pathfinder.setGoal(pathfinder.goal, isDynamic);
  });

  bot.once('inject_allowed', () => {
    // The game calculates with these less precise numbers, and servers with Paper compare them
    // (prismarine-physics, pull request 146).
    Object.assign(bot.physics, {
      playerHalfWidth: Math.fround(0.6) / 2,
      playerHeight: Math.fround(1.8),
    });
    // Without the right material, no tool counts as fast (minecraft-data, pull request 1307).
    for (const block of bot.registry.blocksArray) {
      const isForPickaxe = block.material === 'incorrect_for_wooden_tool' && block.harvestTools;
      if (isForPickaxe) block.material = 'mineable/pickaxe';
    }
  });
}

/** The names of the actions that the library writes as numbers. */
const ACTIONS: Record<string, string> = {
  2: 'stop_sleeping',
  3: 'start_sprinting',
  4: 'stop_sprinting',
};

function correctPacket(packet: string, fields: Record<string, unknown>): Record<string, unknown> {
  // The library's checksum is wrong after 20 lines, and 0 means none (node-minecraft-protocol, pull
  // request 1521).
  if (packet === 'chat_message') return { ...fields, checksum: 0 };
  // The library writes other forms of the id as zeros (mineflayer, issue 4043).
  if (packet === 'resource_pack_receive' && fields.uuid) {
    return { ...fields, uuid: String(fields.uuid) };
  }
  // The numbers changed in 1.21.6 (mineflayer, pull request 4047).
  if (packet === 'entity_action') {
    return { ...fields, actionId: ACTIONS[String(fields.actionId)] ?? fields.actionId };
  }
  return fields;
}
