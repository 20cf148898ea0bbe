import { readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { logger } from '../service/log';
import { writerOf } from './durable';

/**
 * Removes temporary files of processes that have ended: they may contain data that the user
 * deleted.
 */
export async function removeLeftovers(folder: string, { recursive = false } = {}): Promise<void> {
  const entries = await readdir(folder, { recursive, withFileTypes: true });
  const left = entries.filter((entry) => {
    const writer = entry.isFile() && writerOf(entry.name);
    return writer && writer !== process.pid;
  });
  for (const { parentPath, name } of left) await rm(join(parentPath, name), { force: true });
  if (left.length > 0) logger.info(`removed ${left.length} unfinished file(s) of earlier runs`);
}
