import { CharacterIndexSchema } from '#shared/character';
import { logger } from '../service/log';
import { record } from '../storage/record';

const indexAt = (path: string) => record(() => path, CharacterIndexSchema);

// The companions themselves never depend on the index: the next listing adds whom it lacks.
const logged = (error: Error) =>
  logger.warn(`characters/index.json can't be used: ${error.message}`);

/** The ids in display order. */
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
