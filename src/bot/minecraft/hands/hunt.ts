import type { Entity } from 'prismarine-entity';
import { Failure } from '../../body';
import { kindOf } from '../creatures';
import { fight } from '../fight';
import { plain } from '../land/blocks';
import { pickUp } from '../legs/pickUp';
import { isOwned } from '../owned';
import { distanceFrom } from '../sight';
import type { Hands } from './hands';
import { amount } from './itemWords';

const SIGHT = 40;
const PATIENCE_MS = 20_000;

/** Returns the animals around that she may hunt, the nearest first. */
export function preyFor({ self }: Hands, animals: readonly string[], mayHuntAll = false): Entity[] {
  return self.creatures.all.filter(
    (one) =>
      animals.includes(kindOf(one)) &&
      distanceFrom(self.bot, one) < SIGHT &&
      (mayHuntAll || !isOwned(self, one)),
  );
}

export interface Hunt {
  animals: readonly string[];
  items: readonly string[];
  count: number;
  mayHuntAll: boolean;
  /** The animals that escaped. She leaves them alone. */
  escaped: Set<Entity>;
}

export async function hunt(
  { animals, items, count, mayHuntAll, escaped }: Hunt,
  hands: Hands,
  signal: AbortSignal,
): Promise<void> {
  const { self, bag } = hands;
  const [name = ''] = items;
  const gained = bag.countGains(items);
  for (;;) {
    const got = gained();
    if (got >= count) return;
    self.progress = () => `${got} of ${amount(count, name)}`;
    await self.legs.untilFree(signal);
    const prey = preyFor(hands, animals, mayHuntAll).find((one) => !escaped.has(one));
    if (!prey) {
      const noPrey = `there is no ${animals.map(plain).join(' or ')} around to get it from`;
      if (got > 0) throw new Failure('partial', `you got ${amount(got, name)}, but ${noPrey}`);
      throw new Failure('target_not_found', `no ${plain(name)}: ${noPrey}`);
    }
    if (!(await fight(self, prey, { signal, withinMs: PATIENCE_MS }))) escaped.add(prey);
    await pickUp(self, { names: items, signal });
  }
}
