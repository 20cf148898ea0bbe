import type { Bot } from 'mineflayer';
import { pause } from '../../../main/service/pause';
import type { Move, Vec3 } from '../libraries';
import { cellOf } from './doors';

const STEP_MS = 50;
const MAX_STEPS = 40;
const MS_PER_RUNG = 800;
const IN_CELL = 0.25;
/** The direction of the wall behind a ladder, by where the ladder faces. */
const WALLS: Readonly<Record<string, number>> = {
  south: 0,
  east: Math.PI / 2,
  north: Math.PI,
  west: -Math.PI / 2,
};

interface Ladder {
  /** Where she leaves the path to climb. */
  before: Vec3;
  from: Vec3;
  to: Vec3;
  /** Where the path continues. */
  after: Vec3 | undefined;
}

/** Returns the first ladder on a path, with the number of steps before it. */
export function ladderOn(
  bot: Bot,
  path: readonly Move[],
): (Ladder & { steps: number }) | undefined {
  const cells = [bot.entity.position.floored(), ...path.map(cellOf)];
  const isLadder = (cell: Vec3) => bot.blockAt(cell, false)?.name === 'ladder';
  const riseAt = (i: number) => {
    const step = cells[i + 1]?.minus(cells[i] as Vec3);
    return step?.x === 0 && step.z === 0 ? step.y : 0;
  };
  const start = cells.findIndex(
    (cell, i) => riseAt(i) !== 0 && [cell, cells[i + 1] as Vec3].some(isLadder),
  );
  const from = cells[start];
  if (!from) return undefined;
  let end = start;
  while (riseAt(end) === riseAt(start)) end++;
  const to = cells[end] ?? from;
  return { steps: start, before: cells[start - 1] ?? from, from, to, after: cells[end + 1] };
}

/** Climbs a ladder up or down. The library's own walk stops in front of it. */
export async function climb(
  bot: Bot,
  { from, to, after }: Ladder,
  signal: AbortSignal,
): Promise<void> {
  const walkTo = async (cell: Vec3) => {
    for (let steps = 0; steps < MAX_STEPS; steps++) {
      const { x, z } = cell.offset(0.5, 0, 0.5).minus(bot.entity.position);
      if (Math.hypot(x, z) < IN_CELL) break;
      await bot.look(Math.atan2(-x, -z), 0, true);
      bot.setControlState('forward', true);
      await pause(STEP_MS, signal);
    }
    bot.setControlState('forward', false);
  };
  const isUp = to.y > from.y;
  const isThere = () =>
    isUp ? bot.entity.position.y > to.y - 0.5 : bot.entity.position.y < to.y + 0.2;
  try {
    await walkTo(from);
    if (isUp) {
      // She climbs by walking against the wall behind the ladder.
      const rung = [from, to].map((cell) => bot.blockAt(cell)).find((it) => it?.name === 'ladder');
      const wall = WALLS[String(rung?.getProperties().facing)] ?? 0;
      await bot.look(wall, 0, true);
      bot.setControlState('forward', true);
    }
    const patience = Math.abs(to.y - from.y) * MS_PER_RUNG;
    for (let ms = 0; ms < patience && !isThere(); ms += STEP_MS) await pause(STEP_MS, signal);
    if (after) await walkTo(after);
  } finally {
    bot.clearControlStates();
    // Hold on, or she would slide down again.
    if (!after) bot.setControlState('sneak', true);
  }
}
