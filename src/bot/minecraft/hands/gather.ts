import { Failure } from '../../body';
import { plain } from '../land/blocks';
import { pickUp } from '../legs/pickUp';
import type { Vec3 } from '../libraries';
import { Finds, HIGHEST_LOG } from './finds';
import type { Hands } from './hands';
import { amount } from './itemWords';
import { sourceOf } from './sources';

const DEEPEST = 2;
const MAX_IN_VAIN = 3;
const MAX_WITHOUT_LUCK = 40;

export interface Gathering {
  items: readonly string[];
  count: number;
}

/** Gets `count` more items from nature. Ends early if her tool breaks. */
export async function gather(
  { items, count }: Gathering,
  hands: Hands,
  signal: AbortSignal,
  givenUp?: Set<string>,
): Promise<void> {
  const { self, bag } = hands;
  const [name = ''] = items;
  const source = sourceOf(self.bot.registry, name);
  const tools = self.bot.registry.blocksByName[source?.names[0] ?? '']?.harvestTools;
  const finds = new Finds(hands, items, givenUp);
  const gained = bag.countGains(items);
  const patience = source?.isLucky ? MAX_WITHOUT_LUCK : MAX_IN_VAIN;
  let inVain = 0;
  let where = 'in sight';
  for (;;) {
    const got = gained();
    if (got >= count) return;
    self.progress = () => `${gained()} of ${amount(count, name)}`;
    await self.legs.untilFree(signal);
    if (tools && !bag.items.some(({ type }) => tools[type])) return;
    const next = inVain < patience ? finds.next : undefined;
    if (!next) {
      finds.giveUpAll();
      if (bag.isFull) throw new Failure('refused', 'your bag is full: put things into a chest');
      if (got === 0) throw new Failure('target_not_found', `there is no ${plain(name)} ${where}`);
      throw new Failure('partial', `you got ${amount(got, name)}; there is no more ${where}`);
    }
    try {
      await take(next, hands, finds, signal);
      await pickUp(self, { names: items, signal });
    } catch (error) {
      if (!(error instanceof Failure)) throw error;
      finds.giveUp(...next);
      where = 'that you can reach';
    }
    inVain = gained() > got ? 0 : inVain + 1;
  }
}

/** Breaks connected blocks, from the lowest to the highest. */
async function take(
  blocks: readonly Vec3[],
  hands: Hands,
  finds: Finds,
  signal: AbortSignal,
): Promise<void> {
  const { bot, legs } = hands.self;
  const [foot] = blocks;
  if (!foot) return;
  // Go down first: items far below her feet would stay in a shaft.
  const isLevel = bot.entity.position.y - foot.y <= DEEPEST;
  if (!hands.reaches(foot) || !isLevel)
    await legs.near(foot, 2.5, { dig: true, withinMs: 30_000, signal });
  for (const at of blocks) {
    if (!hands.reaches(at)) {
      if (at.y - foot.y > HIGHEST_LOG) {
        finds.giveUp(at);
        continue;
      }
      const below = { x: at.x, y: foot.y, z: at.z };
      await legs.near(below, 1.5, { dig: true, withinMs: 15_000, signal });
    }
    await (blocks.length > 1 ? hands.dig(at, signal) : hands.mine(at, signal));
  }
}
