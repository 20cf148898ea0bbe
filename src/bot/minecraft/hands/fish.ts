import { pause } from '../../../main/service/pause';
import { settlesWithin } from '../../../main/service/settlesWithin';
import { unlessAborted } from '../../../main/service/unlessAborted';
import { Failure } from '../../body';
import type { Hands } from './hands';
import { amounts, total } from './itemWords';
import type { Workshop } from './obtain';

const NEAR = 48;
const CAST_STEPS = 3;
/** Fish bite within half a minute. If none does, the line has landed outside the water. */
const BITES_MS = 45_000;
/** A caught fish flies to her within a second, or later in a slow world. */
const FLIES_MS = 5000;
const LOOK_MS = 50;
const MAX_IN_VAIN = 3;
export const ROD = { items: ['fishing_rod'], count: 1 };

/** A call of `fish`. An interrupted one continues with the same number. */
export interface FishCall {
  count: number;
  /** The items caught before an interruption. */
  caught: ReadonlyMap<string, number>;
}

/** Catches things from the nearest water, fish or not. */
export async function fish(
  call: FishCall,
  hands: Hands,
  workshop: Workshop,
  signal: AbortSignal,
): Promise<string> {
  const { self, bag } = hands;
  const { bot, land, legs } = self;
  const { count, caught: caughtEarlier } = call;
  await workshop.obtain([ROD], signal);
  const types = land.types((name) => name === 'water');
  const [water] = land.find(types, NEAR, 1, (at) => land.isOpen(at) && isDeep(at));
  if (!water) throw new Failure('target_not_found', 'there is no water around to fish in');
  const before = bag.contents;
  const caught = () => {
    const all = new Map(caughtEarlier);
    for (const [name, has] of bag.contents) {
      const gained = has - (before.get(name) ?? 0);
      if (gained > 0) all.set(name, (all.get(name) ?? 0) + gained);
    }
    return all;
  };
  let inVain = 0;
  try {
    while (total(caught()) < count && inVain < MAX_IN_VAIN) {
      self.progress = () => `${total(caught())} of ${count} caught`;
      // A monster may have driven her away from the water.
      await legs.near(water, CAST_STEPS, { signal });
      const rod = bag.find(['fishing_rod']);
      if (!rod) break;
      await hands.hold(rod);
      await bot.lookAt(water.offset(0.5, 1, 0.5), true);
      const caughtBefore = total(caught());
      const hasBitten = await settlesWithin(unlessAborted(bot.fish(), signal), BITES_MS);
      // Reel the line in.
      if (!hasBitten || signal.aborted) bot.activateItem();
      signal.throwIfAborted();
      for (let ms = 0; ms < FLIES_MS && total(caught()) === caughtBefore; ms += LOOK_MS) {
        await pause(LOOK_MS, signal);
      }
      inVain = total(caught()) > caughtBefore ? 0 : inVain + 1;
    }
  } finally {
    call.caught = caught();
  }
  if (call.caught.size === 0) throw new Failure('error', 'nothing bit');
  const told = amounts(call.caught);
  if (total(call.caught) < count) throw new Failure('partial', `you caught only ${told}`);
  return `you caught ${told}`;

  function isDeep(at: typeof bot.entity.position): boolean {
    return bot.blockAt(at.offset(0, -1, 0), false)?.name === 'water';
  }
}
