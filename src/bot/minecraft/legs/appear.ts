import { pause } from '../../../main/service/pause';
import { settlesWithin } from '../../../main/service/settlesWithin';
import { quoteName } from '../chat';
import { Move, Vec3 } from '../libraries';
import type { Self } from '../self';
import { sees } from '../sight';
import { goUntil } from './goUntil';

const ANSWER_MS = 1500;
const LAND_MS = 3000;
/** In sight, but not on top of anybody. */
const NEAREST = 4;
const FARTHEST = 8;
const MAX_LOOKED_AT = 400;

/** From farther away, walking takes too long. */
const WALK_STEPS = 48;
const WALK_MS = 60_000;
const ARRIVED = 4;

/** Looks for somebody who is out of sight. Returns whether she sees them now. */
export async function seek(self: Self, who: string, signal: AbortSignal): Promise<boolean> {
  const { bot, company, legs } = self;
  const isSeen = () => company.bodyOf(who) !== undefined;
  const trail = who === company.playerName ? company.lastSeen : undefined;
  const followTrail = async () => {
    if (!trail || isSeen()) return;
    const go = (options: { signal: AbortSignal }) =>
      legs.near(trail, ARRIVED, { ...options, withinMs: WALK_MS });
    await goUntil(isSeen, go, signal);
  };
  const isNear = trail && trail.distanceTo(bot.entity.position) < WALK_STEPS;
  if (isNear) await followTrail();
  if (isSeen() || (await appearBeside(self, who, signal))) return true;
  if (!isNear) await followTrail();
  return isSeen();
}

/** The bodies in worlds that don't allow her commands. */
const refused = new WeakSet<Self>();

/**
 * Teleports her next to somebody, however far away. Returns `false` if the world doesn't allow
 * that.
 */
export async function appearBeside(self: Self, who: string, signal: AbortSignal): Promise<boolean> {
  const { bot, company } = self;
  if (refused.has(self) || !bot.players[who]) return false;
  if (!(await teleport(self, quoteName(bot, who), signal))) {
    refused.add(self);
    // A slow world may still do it.
    bot.once('forcedMove', () => void refused.delete(self));
    return false;
  }
  for (let ms = 0; ms < LAND_MS && !company.bodyOf(who); ms += 100) await pause(100, signal);
  await settlesWithin(bot.waitForChunksToLoad(), LAND_MS);
  signal.throwIfAborted();
  const spot = spotAround(self);
  if (spot) await teleport(self, `${spot.x + 0.5} ${spot.y} ${spot.z + 0.5}`, signal);
  const friend = company.bodyOf(who);
  if (friend) await bot.lookAt(friend.position.offset(0, 1.6, 0), true);
  return true;
}

async function teleport({ bot }: Self, where: string, signal: AbortSignal): Promise<boolean> {
  let isThere = false;
  const moved = () => {
    isThere = true;
  };
  bot.once('forcedMove', moved);
  bot.chat(`/tp ${bot.username} ${where}`);
  try {
    for (let ms = 0; ms < ANSWER_MS && !isThere; ms += 50) await pause(50, signal);
  } finally {
    bot.off('forcedMove', moved);
  }
  return isThere;
}

/** Returns free ground a few steps away, in sight of where she stands. */
function spotAround({ bot, legs }: Self): Vec3 | undefined {
  const from = bot.entity.position.floored();
  const seen = new Set<string>();
  const next = [new Move(from.x, from.y, from.z, 0, 0)];
  for (let step = next.shift(); step && seen.size < MAX_LOOKED_AT; step = next.shift()) {
    if (seen.has(step.hash)) continue;
    seen.add(step.hash);
    const spot = new Vec3(step.x, step.y, step.z);
    const distance = spot.distanceTo(from);
    if (distance > FARTHEST) continue;
    if (distance >= NEAREST && sees(bot, { position: spot, height: 1.8 })) return spot;
    next.push(...legs.moves.walk.getNeighbors(step));
  }
  return undefined;
}
