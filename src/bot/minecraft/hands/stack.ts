import { unlessAborted } from '../../../main/service/unlessAborted';
import { Failure } from '../../body';
import { SIDES } from '../legs/moves';
import { type Move, Vec3 } from '../libraries';
import type { Hands } from './hands';

/** How far beside high blocks she stacks others. From there, she reaches them at their height. */
const BESIDE = 3.3;
const WALK_MS = 20_000;
const TRIES = 4;
const JUMP_TICKS = 10;

/**
 * Stacks blocks below her until she reaches high places. Returns `false` if there is no room beside
 * the first of them.
 */
export async function stackUp(
  places: readonly Vec3[],
  hands: Hands,
  signal: AbortSignal,
): Promise<boolean> {
  const { bot, legs } = hands.self;
  const [first] = places;
  if (!first || first.y <= bot.entity.position.y) return false;
  const distance = ({ x, z }: { x: number; z: number }, to: Vec3) => Math.hypot(to.x - x, to.z - z);
  const { dig } = legs.moves;
  const isFree = ({ x, y, z }: Move) => {
    for (let up = y; up <= first.y + 1; up++) {
      const block = dig.getBlock(new Vec3(x, up, z), 0, 0, 0);
      if (!block.safe || dig.exclusionPlace(block) > 0) return false;
    }
    return true;
  };
  const goal = (together: readonly Vec3[]) => ({
    // The pathfinder reads these to notice early that there is no way.
    x: first.x,
    y: bot.entity.position.floored().y,
    z: first.z,
    rangeSq: Math.ceil(BESIDE) ** 2,
    heuristic: (node: Move) => Math.max(0, distance(node, first) - BESIDE),
    isEnd: (node: Move) => together.every((at) => distance(node, at) <= BESIDE) && isFree(node),
    hasChanged: () => false,
    isValid: () => true,
  });
  const walks = (together: readonly Vec3[]) =>
    legs.go(goal(together), { signal, withinMs: WALK_MS }).then(
      () => true,
      (error) => {
        if (error instanceof Failure) return false;
        throw error;
      },
    );
  if (!(await walks(places)) && !(await walks([first]))) return false;
  const { position } = bot.entity;
  const near = places.filter((at) => distance(position.floored(), at) <= BESIDE);
  while (!near.every(hands.reaches)) {
    // If she is above the block and still can't reach it, somebody has pushed her away from it.
    if (bot.entity.position.y > first.y) throw new Failure('no_path', 'you are too far away');
    await stackOne(hands, signal);
  }
  return true;
}

/** Places a block below her while she jumps. */
async function stackOne(hands: Hands, signal: AbortSignal): Promise<void> {
  const { bot, legs } = hands.self;
  const { registry } = bot;
  // Earth comes first: she removes it fastest.
  const names = legs.moves.dig.scafoldingBlocks.map((id) => registry.items[id]?.name ?? '');
  const before = bot.entity.position.floored();
  for (let tries = 0; tries < TRIES; tries++) {
    await legs.untilFree(signal);
    const item = hands.bag.find(names.slice(0, 1)) ?? hands.bag.find(names);
    if (!item) throw new Failure('missing_materials', 'you have nothing to stand on');
    await hands.hold(item);
    const below = bot.blockAt(before.offset(0, -1, 0));
    if (!below) break;
    bot.setControlState('jump', true);
    try {
      // A reflex may keep her from jumping.
      for (let tick = 0; tick < JUMP_TICKS && bot.entity.onGround; tick++) {
        await unlessAborted(bot.waitForTicks(1), signal);
      }
      await unlessAborted(bot.placeBlock(below, new Vec3(0, 1, 0)), signal);
    } catch {
      signal.throwIfAborted();
    } finally {
      bot.setControlState('jump', false);
    }
    await legs.land(signal);
    if (bot.entity.position.y > before.y + 0.9) return;
  }
  throw new Failure('error', 'no block stays below you');
}

/** Removes the blocks that she has stacked up below her, so that she needn't jump down. */
export async function stepDown(hands: Hands, signal: AbortSignal): Promise<void> {
  const { bot, claims, legs } = hands.self;
  const isSolid = (at: Vec3) => bot.blockAt(at, false)?.boundingBox === 'block';
  for (;;) {
    await legs.land(signal);
    const below = bot.entity.position.floored().offset(0, -1, 0);
    // Keep ground that she has filled up.
    const isHigh = SIDES.some(([x, z]) => [0, -1].every((y) => !isSolid(below.offset(x, y, z))));
    const isStacked = claims.isHers(below) && !claims.isWork(below);
    if (!isHigh || !isStacked || !isSolid(below)) return;
    await hands.dig(below, signal);
  }
}
