import type { Furnace } from 'mineflayer';
import { pause } from '../../../main/service/pause';
import { Failure } from '../../body';
import { plain } from '../land/blocks';
import { goals } from '../libraries';
import type { Hands } from './hands';
import { openBlock } from './openBlock';
import { itemsSmeltedBy } from './sources';
import type { Stations } from './stations';

interface Smelting {
  item: string;
  count: number;
  of: string;
  fuel: string;
}

/** How many items of one kind a furnace holds. */
const STACK = 64;
const LOOK_MS = 250;
/** An item takes ten seconds. If it takes much longer, the fire is out. */
const WENT_OUT_MS = 25_000;

/**
 * Smelts `count` items, or as many as fit in at once. She stays beside the furnace. If she has to
 * run from a monster, the game closes it, and `takeLeft` gets the items.
 */
export async function smelt(
  { item, count: wanted, of, fuel }: Smelting,
  hands: Hands,
  stations: Stations,
  signal: AbortSignal,
): Promise<void> {
  const { self, bag } = hands;
  const { bot, kept } = self;
  const typeOf = (name: string) => bot.registry.itemsByName[name]?.id ?? -1;
  const count = Math.min(wanted, STACK, STACK * itemsSmeltedBy(fuel));
  const furnace = await openFree(hands, stations, signal);
  const isOpen = () => bot.currentWindow === (furnace as unknown);
  try {
    signal.throwIfAborted();
    const pieces = Math.min(Math.ceil(count / itemsSmeltedBy(fuel)), bag.count([fuel]));
    await furnace.putFuel(typeOf(fuel), null, pieces);
    await furnace.putInput(typeOf(of), null, Math.min(count, bag.count([of])));
    let done = 0;
    for (let since = Date.now(); done < count && Date.now() - since < WENT_OUT_MS; ) {
      if (!isOpen()) return;
      self.progress = () => `${done} of ${count} ${plain(item)} smelted`;
      await pause(LOOK_MS, signal);
      const now = furnace.outputItem()?.count ?? 0;
      if (now !== done) since = Date.now();
      done = now;
    }
    if (done === 0) throw new Failure('error', `the furnace made no ${plain(item)}`);
  } finally {
    if (isOpen()) {
      await empty(furnace).finally(() => furnace.close());
      kept.furnace = undefined;
    }
  }
}

/** Takes her items out of the furnace that she had to leave. */
export async function takeLeft({ self }: Hands, signal: AbortSignal): Promise<void> {
  const { bot, kept, legs } = self;
  const { furnace: at } = kept;
  if (!at) return;
  kept.furnace = undefined;
  try {
    const goal = new goals.GoalLookAtBlock(at, bot.world, { reach: 3.5 });
    await legs.go(goal, { signal, dig: true });
    const block = bot.blockAt(at);
    if (block && /furnace$/.test(block.name)) {
      const furnace = await openBlock(bot, block, () => bot.openFurnace(block), signal);
      await empty(furnace).finally(() => furnace.close());
    }
  } catch (error) {
    // She comes back after an interruption.
    if (signal.aborted) kept.furnace = at;
    if (!(error instanceof Failure)) throw error;
  }
}

/** Opens a furnace that nobody uses. */
async function openFree(hands: Hands, stations: Stations, signal: AbortSignal): Promise<Furnace> {
  const { bot, claims, kept, legs } = hands.self;
  for (;;) {
    const block = await stations.goTo('furnace', signal);
    await legs.untilFree(signal);
    const furnace = await openBlock(bot, block, () => bot.openFurnace(block), signal);
    if (claims.isHers(block.position)) await empty(furnace);
    if (!furnace.inputItem() && !furnace.outputItem() && !furnace.fuelItem()) {
      kept.furnace = block.position;
      return furnace;
    }
    furnace.close();
    stations.avoid(block.position);
    if (!stations.has('furnace') && hands.bag.count(['furnace']) === 0) {
      throw new Failure('refused', 'the furnace here is in use; get one of your own first');
    }
  }
}

async function empty(furnace: Furnace): Promise<void> {
  if (furnace.outputItem()) await furnace.takeOutput();
  if (furnace.inputItem()) await furnace.takeInput();
  if (furnace.fuelItem()) await furnace.takeFuel();
}
