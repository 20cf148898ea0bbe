import { pause } from '../../../main/service/pause';
import { Failure } from '../../body';
import { plain } from '../land/blocks';
import type { Hands } from './hands';
import type { Stations } from './stations';

interface Craft {
  item: string;
  /** The number to make. There may be a few more. */
  count: number;
  station?: 'crafting_table' | undefined;
}

const MAX_FAILURES = 3;
const UPDATE_MS = 1000;

export async function craft(
  { item, count, station }: Craft,
  hands: Hands,
  stations: Stations,
  signal: AbortSignal,
): Promise<void> {
  const { self, bag } = hands;
  const table = station && (await stations.goTo(station, signal));
  const type = self.bot.registry.itemsByName[item]?.id ?? -1;
  const wanted = bag.count([item]) + count;
  let failures = 0;
  for (let has = bag.count([item]); has < wanted; has = bag.count([item])) {
    await self.legs.untilFree(signal);
    const [recipe] = self.bot.recipesFor(type, null, 1, table ?? null);
    if (!recipe) throw new Failure('missing_materials', `there isn't enough for ${plain(item)}`);
    self.progress = () => `crafting ${plain(item)}`;
    // The library may lose track of the bag while the world is slow. Count what the world then
    // reports.
    await self.bot.craft(recipe, 1, table).catch(() => pause(UPDATE_MS, signal));
    failures = bag.count([item]) > has ? 0 : failures + 1;
    if (failures === MAX_FAILURES) {
      throw new Failure('error', `crafting ${plain(item)} came to nothing; your bag may be full`);
    }
  }
}
