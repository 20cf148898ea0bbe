import { Failure } from '../../body';
import { plain } from '../land/blocks';
import type { Hands } from './hands';
import type { Stations } from './stations';

export interface Craft {
  item: string;
  /** So many more, or a few over. */
  count: number;
  station?: 'crafting_table' | undefined;
}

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
  for (let has = bag.count([item]); has < wanted; has = bag.count([item])) {
    await self.legs.free(signal);
    const [recipe] = self.bot.recipesFor(type, null, 1, table ?? null);
    if (!recipe) throw new Failure('missing_materials', `there isn't enough for ${plain(item)}`);
    self.progress = `crafting ${plain(item)}`;
    await self.bot.craft(recipe, 1, table);
    if (bag.count([item]) <= has) {
      throw new Failure('error', `crafting ${plain(item)} came to nothing; your bag may be full`);
    }
  }
}
