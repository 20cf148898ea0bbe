import { CharacterIndexSchema } from '#shared/character';
import { logger } from '../service/log';
import { record } from '../storage/record';

const indexAt = (path: string) => record(() => path, CharacterIndexSchema);

// The index only has the order: the next listing adds companions that are missing in it.
const logged = (error: Error) =>
  logger.warn(`characters/index.json can't be used: ${error.message}`);

/** Returns the ids in display order. */
export const readOrder = async (indexPath: string): Promise<string[]> =>
  (await indexAt(indexPath).read().catch(logged))?.order ?? [];

export const addToIndex = (indexPath: string, ids: readonly string[]) =>
  changeOrder(indexPath, (order) => [...new Set([...order, ...ids])]);

export const removeFromIndex = (indexPath: string, removed: string) =>
  changeOrder(indexPath, (order) => order.filter((id) => id !== removed));

async function changeOrder(indexPath: string, change: (order: string[]) => string[]) {
  await indexAt(indexPath)
    .change((index) => ({ ...index, order: change(index.order) }))
    .catch(logged);
}
