import type { Bot } from 'mineflayer';
import type { PartiallyComputedPath } from 'mineflayer-pathfinder';
import type { Goal, Movements } from '../libraries';

const LOOK_MS = 250;
const STUCK_MS = 8000;
const STEP = 0.8;

/**
 * Returns how many steps a path search tries, which takes about four seconds. They are counted so
 * that a busy machine finds the same paths.
 */
export const maxSearchSteps = ({ canDig }: Movements): number => (canDig ? 8000 : 25_000);

/** Why a walk ended before its goal. */
export class Halted extends Error {
  constructor(readonly why: 'no way' | 'no time' | 'stuck' | 'elsewhere') {
    super(why);
  }
}

interface WalkOptions {
  moves: Movements;
  signal: AbortSignal;
  withinMs: number;
}

/**
 * Walks to a goal. Rejects with `Halted` if she doesn't get there. The library's `goto` reports
 * success when the first part of a search finds nothing.
 */
export async function walk(
  bot: Bot,
  goal: Goal,
  { moves, signal, withinMs }: WalkOptions,
): Promise<void> {
  signal.throwIfAborted();
  const startedAt = Date.now();
  let from = bot.entity.position.clone();
  let since = startedAt;
  return new Promise((resolve, reject) => {
    const end = (error?: unknown) => {
      clearInterval(timer);
      signal.removeEventListener('abort', aborted);
      bot.off('goal_reached', reached);
      bot.off('path_update', updated);
      bot.off('goal_updated', changed);
      bot.off('path_stop', stopped);
      if (bot.pathfinder.goal === goal) bot.pathfinder.setGoal(null);
      if (error) reject(error);
      else resolve();
    };
    const aborted = () => end(signal.reason);
    const reached = () => end();
    const changed = (other: unknown) => {
      if (other !== goal) end(new Halted('elsewhere'));
    };
    const stopped = () => end(new Halted('elsewhere'));
    const updated = ({ status, path, visitedNodes }: PartiallyComputedPath) => {
      // On a slab or a path, the library doesn't notice by itself that she is there.
      if (status === 'success' && path.length === 0) end();
      if (status === 'noPath') end(new Halted('no way'));
      if (status !== 'partial') return;
      if (visitedNodes > maxSearchSteps(moves)) end(new Halted('no time'));
      // Standing still is normal while she searches for a path.
      since = Date.now();
    };
    const timer = setInterval(() => {
      const { position } = bot.entity;
      if (position.distanceTo(from) > STEP || bot.targetDigBlock) {
        from = position.clone();
        since = Date.now();
      }
      if (Date.now() - startedAt > withinMs) end(new Halted('no time'));
      else if (Date.now() - since > STUCK_MS) end(new Halted('stuck'));
    }, LOOK_MS);
    signal.addEventListener('abort', aborted);
    bot.pathfinder.setMovements(moves);
    bot.pathfinder.setGoal(goal);
    bot.on('goal_reached', reached);
    bot.on('path_update', updated);
    bot.on('goal_updated', changed);
    bot.on('path_stop', stopped);
  });
}
