import type { Bot } from 'mineflayer';
import type { Block } from 'prismarine-block';
import { pause } from '../../../main/service/pause';
import { isDoor } from '../land/blocks';
import { type Move, Vec3 } from '../libraries';

const STEP_MS = 50;
const MAX_STEPS = 120;
/** How long she tries to leave a doorway once she is called away. Somebody may stand in front of it. */
const LEAVING_STEPS = 20;
/** How long a slow world may take to open a door. */
const ANSWER_MS = 3000;
const ON_SPOT = 0.2;
/** Any closer to the door's middle, she would block it. */
const DOOR_CLEARANCE = 0.75;

const isOpen = (door: Block) => String(door.getProperties().open) === 'true';
export const cellOf = ({ x, y, z }: Vec3 | Move) =>
  new Vec3(Math.floor(x), Math.floor(y), Math.floor(z));

/** Returns the first door or gate on a path, and the number of steps before it. */
export function doorOn(bot: Bot, path: readonly Move[]) {
  const i = path.findIndex((step) => isDoor(bot.blockAt(cellOf(step), false)?.name ?? ''));
  const step = path[i];
  if (!step) return undefined;
  const door = cellOf(step);
  const before = path[i - 1] ? cellOf(path[i - 1] as Move) : bot.entity.position.floored();
  const after = path[i + 1] ? cellOf(path[i + 1] as Move) : door.plus(door.minus(before));
  return { steps: i, door, before, after };
}

/**
 * Walks through a door in front of her. Leaves it open or closed, as it was. If the signal aborts in
 * the doorway, she first leaves that, as no door closes on somebody.
 */
export async function goThrough(
  bot: Bot,
  { door, after }: { door: Vec3; after: Vec3 },
  signal: AbortSignal,
): Promise<void> {
  const use = async (isWanted: boolean) => {
    const block = bot.blockAt(door);
    if (!block || !isDoor(block.name) || isOpen(block) === isWanted) return false;
    await bot.lookAt(door.offset(0.5, 1, 0.5), true);
    await bot.activateBlock(block);
    const hasTurned = () => {
      const now = bot.blockAt(door);
      return !now || !isDoor(now.name) || isOpen(now) === isWanted;
    };
    for (let ms = 0; ms < ANSWER_MS && !hasTurned(); ms += STEP_MS) await pause(STEP_MS);
    return true;
  };
  const hasOpened = await use(true);
  const middle = door.offset(0.5, 0, 0.5);
  const isInDoorway = () => bot.entity.position.distanceTo(middle) <= DOOR_CLEARANCE;
  let stepsLeft = LEAVING_STEPS;
  try {
    for (const spot of [middle, after.offset(0.5, 0, 0.5)]) {
      for (let steps = 0; steps < MAX_STEPS; steps++) {
        const mustLeave = hasOpened && isInDoorway() && stepsLeft > 0;
        if (!mustLeave) signal.throwIfAborted();
        if (signal.aborted) stepsLeft--;
        const { x, z } = spot.minus(bot.entity.position);
        if (Math.hypot(x, z) < ON_SPOT) break;
        await bot.lookAt(spot.offset(0, 1.6, 0), true);
        bot.setControlState('forward', true);
        await pause(STEP_MS);
      }
    }
  } finally {
    bot.clearControlStates();
    if (hasOpened && !isInDoorway()) await use(false);
  }
}
