import { readFile } from 'node:fs/promises';
import { CharacterIndexSchema } from '#shared/character';
import { logger } from '../service/log';
import { atomicWrite } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { writeJson } from '../storage/files';

/** The ids in display order. A damaged index counts as empty; the character files rebuild it. */
export async function readOrder(indexPath: string): Promise<string[]> {
  try {
    return CharacterIndexSchema.parse(JSON.parse(await readFile(indexPath, 'utf8'))).order;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') {
      logger.warn(
        `characters/index.json unreadable; treating as empty: ${(error as Error).message}`,
      );
    }
    return [];
  }
}

export const addToIndex = (indexPath: string, ids: readonly string[]) =>
  changeOrder(indexPath, (order) => [...new Set([...order, ...ids])]);

export const removeFromIndex = (indexPath: string, removed: string) =>
  changeOrder(indexPath, (order) => order.filter((id) => id !== removed));

function changeOrder(indexPath: string, change: (order: string[]) => string[]): Promise<void> {
  return withFileLock(indexPath, async () => {
    const before = await readOrder(indexPath);
    const order = change(before);
    if (order.length === before.length) return;
    await writeJson(indexPath, { version: 1, order }, atomicWrite);
  });
}
