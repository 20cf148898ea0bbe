import { goUntil } from '../legs/goUntil';
import type { Self } from '../self';

const FAR = 20;
const FIELD = 45;
const LEG_MS = 25_000;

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
    const go = (options: { signal: AbortSignal }) =>
      legs.near(place, FAR / 4, { ...options, withinMs: LEG_MS });
    if (await goUntil(isInSight, go, signal)) return;
  }
}
