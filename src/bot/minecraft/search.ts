import { goUntil } from './legs/goUntil';
import type { Vec3 } from './libraries';
import type { Self } from './self';

/** She sees people this far away, so that places closer to each other need one visit. */
const SIGHT = 48;
const WALK_MS = 60_000;
/** Farther away, she looks only after the player's death, which may have brought them there. */
const NEAR = 200;
const RECENT_MS = 600_000;

/**
 * Looks for the player where they most likely are: where they sleep, live or begin a new life, and
 * where they died. Returns whether she sees them now.
 */
export async function searchPlayer(self: Self, signal: AbortSignal): Promise<boolean> {
  const { bot, company, landmarks, legs, places } = self;
  const { playerLabel: name, playerName } = company;
  const isSeen = () => company.player !== undefined;
  const start = bot.entity.position.clone();
  const reach = Date.now() - company.diedAt < RECENT_MS ? Infinity : NEAR;
  const visited: Vec3[] = [start];
  const likely = [
    [`at ${name}'s bed`, places.all.get(`${name}'s bed`)],
    [`at ${name}'s house`, places.all.get(`${name}'s house`)],
    ['where the world begins', landmarks.spawn],
    [`where ${name} died`, places.all.get(`where ${name} died`)],
  ] as const;
  for (const [where, place] of likely) {
    if (playerName === undefined || !company.names.includes(playerName)) break;
    if (!place || start.distanceTo(place) > reach) continue;
    if (visited.some((at) => at.distanceTo(place) < SIGHT)) continue;
    visited.push(place);
    self.progress = () => `looking for ${name} ${where}`;
    const { x, z } = place;
    const go = (options: { signal: AbortSignal }) =>
      legs.near({ x, z }, 4, { ...options, withinMs: WALK_MS });
    if (await goUntil(isSeen, go, signal)) break;
  }
  self.progress = () => '';
  return isSeen();
}
