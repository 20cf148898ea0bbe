import { Failure } from '../../body';
import { itemsOf } from '../libraries';
import type { Hands } from './hands';
import type { Wish } from './plan';

export const isCreative = ({ self }: Hands) => self.bot.game.gameMode === 'creative';

/** Takes items out of thin air, as players do in creative mode. */
export async function conjure(
  wishes: readonly Wish[],
  { self: { bot }, bag }: Hands,
  signal: AbortSignal,
): Promise<void> {
  const Item = itemsOf(bot.registry);
  for (const { items, count } of wishes) {
    const kind = bot.registry.itemsByName[items[0] ?? ''];
    if (!kind) continue;
    for (let left = count - bag.count(items); left > 0; left -= kind.stackSize) {
      signal.throwIfAborted();
      const slot = bot.inventory.firstEmptyInventorySlot();
      if (slot === null) throw new Failure('refused', 'your bag is full: put things into a chest');
      const stack = Math.min(left, kind.stackSize);
      await bot.creative.setInventorySlot(slot, new Item(kind.id, stack));
    }
  }
}
