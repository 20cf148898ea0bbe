import { pause } from '../../../main/service/pause';
import { Failure } from '../../body';
import type { Goal, Move, Vec3 } from '../libraries';
import type { Hands } from './hands';

const REACH = 4.2;
const EYE = 1.62;
const WALK_MS = 20_000;

/** Goes close enough to build or break something there, but doesn't stand in it. */
export async function reach(at: Vec3, hands: Hands, signal: AbortSignal): Promise<void> {
  const { bot, legs } = hands.self;
  if (hands.reaches(at) && !hands.isOccupied(at)) return;
  const goal = beside(at);
  await legs.go(goal, { withinMs: WALK_MS, signal }).catch((error) => {
    if (!(error instanceof Failure) || error.reason !== 'no_path') throw error;
    return legs.go(goal, { dig: true, withinMs: WALK_MS, signal });
  });
  if (!hands.isOccupied(at)) return;
  bot.setControlState('back', true);
  await pause(250, signal).finally(() => bot.setControlState('back', false));
}

function beside({ x, y, z }: Vec3): Goal {
  const distance = (node: Move) => Math.hypot(node.x - x, node.y + EYE - y - 0.5, node.z - z);
  const isIn = (node: Move) => node.x === x && node.z === z && (node.y === y || node.y === y - 1);
  const goal = {
    // The pathfinder reads these to notice early that there is no way.
    x,
    y,
    z,
    rangeSq: REACH ** 2,
    heuristic: (node: Move) => Math.max(0, distance(node) - REACH),
    isEnd: (node: Move) => distance(node) < REACH && !isIn(node),
    hasChanged: () => false,
    isValid: () => true,
  };
  return goal;
}
