import { timeLimit } from '../../../main/service/timeLimit';
import { unlessAborted } from '../../../main/service/unlessAborted';
import { Failure } from '../../body';
import type { Hands } from './hands';
import { amounts, total } from './itemWords';
import type { Workshop } from './obtain';

const NEAR = 48;
const CAST_STEPS = 3;
/** Fish bite within half a minute. If none does, the line has landed outside the water. */
const BITES_MS = 45_000;
const MAX_IN_VAIN = 3;
export const ROD = { items: ['fishing_rod'], count: 1 };

/** Catches this many things from the nearest water, fish or not. */
export async function fish(
  count: number,
  hands: Hands,
  workshop: Workshop,
  signal: AbortSignal,
): Promise<string> {
  const { self, bag } = hands;
  const { bot, land, legs } = self;
  await workshop.obtain([ROD], signal);
  const types = land.types((name) => name === 'water');
  const [water] = land.find(types, NEAR, 1, (at) => land.isOpen(at) && isDeep(at));
  if (!water) throw new Failure('target_not_found', 'there is no water around to fish in');
  await legs.near(water, CAST_STEPS, { signal });
  const before = bag.contents;
  const caught = () =>
    new Map(
      [...bag.contents]
        .map(([name, has]) => [name, has - (before.get(name) ?? 0)] as const)
        .filter(([, gained]) => gained > 0),
    );
  let inVain = 0;
  while (total(caught()) < count && inVain < MAX_IN_VAIN) {
    self.progress = () => `${total(caught())} of ${count} caught`;
    await legs.untilFree(signal);
    const rod = bag.find(['fishing_rod']);
    if (!rod) break;
    await hands.hold(rod);
    await bot.lookAt(water.offset(0.5, 1, 0.5), true);
    const caughtBefore = total(caught());
    const patience = AbortSignal.any([signal, timeLimit(BITES_MS)]);
    try {
      await unlessAborted(bot.fish(), patience);
      await bot.waitForTicks(20);
    } catch {
      // Reel the line in.
      if (patience.aborted) bot.activateItem();
      signal.throwIfAborted();
    }
    inVain = total(caught()) > caughtBefore ? 0 : inVain + 1;
  }
  if (caught().size === 0) throw new Failure('error', 'nothing bit');
  const told = amounts(caught());
  if (total(caught()) < count) throw new Failure('partial', `you caught only ${told}`);
  return `you caught ${told}`;

  function isDeep(at: typeof bot.entity.position): boolean {
    return bot.blockAt(at.offset(0, -1, 0), false)?.name === 'water';
  }
}
