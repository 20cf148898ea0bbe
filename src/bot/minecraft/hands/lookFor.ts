import { Failure } from '../../body';
import type { GoOptions } from '../legs/legs';
import type { Self } from '../self';

const FAR = 20;
const FIELD = 45;
const LEG_MS = 25_000;
const LOOK_MS = 1000;

const WAYS = [
  [1, 0],
  [0, 1],
  [-1, 0],
  [0, -1],
] as const;

/** Goes to the player and then around the country, until `isInSight`. */
export async function lookFor(
  what: string,
  isInSight: () => boolean,
  self: Self,
  signal: AbortSignal,
): Promise<void> {
  const { bot, company, legs } = self;
  const home = company.lastSeen ?? bot.entity.position.clone();
  const first = Math.floor(Math.random() * WAYS.length);
  const fields = WAYS.map((_, turn) => {
    const [x, z] = WAYS[(first + turn) % WAYS.length] ?? [0, 0];
    return { x: home.x + x * FIELD, z: home.z + z * FIELD };
  });
  const isAway = home.distanceTo(bot.entity.position) > FAR;
  for (const place of isAway ? [home, ...fields] : fields) {
    self.progress = () => `looking for ${what}`;
    if (await goUntil(isInSight, (options) => legs.near(place, FAR / 4, options), signal)) return;
  }
}

/** Walks until something is in sight. Returns whether it is. */
async function goUntil(
  isInSight: () => boolean,
  go: (options: GoOptions) => Promise<void>,
  signal: AbortSignal,
): Promise<boolean> {
  const seen = new AbortController();
  const timer = setInterval(() => isInSight() && seen.abort(), LOOK_MS);
  try {
    await go({ signal: AbortSignal.any([signal, seen.signal]), withinMs: LEG_MS });
  } catch (error) {
    signal.throwIfAborted();
    if (!seen.signal.aborted && !(error instanceof Failure)) throw error;
  } finally {
    clearInterval(timer);
  }
  return isInSight();
}
