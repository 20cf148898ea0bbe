import { constants } from 'node:fs';
import { cp, readdir, realpath, rm, rmdir } from 'node:fs/promises';
import { join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { logger } from '../../../service/log';
import { renameWithRetry } from '../../../storage/durable';

/** What the player would miss at once in a new game folder. */
const SEEDS = [
  'options.txt',
  'servers.dat',
  'optionsof.txt',
  'optionsshaders.txt',
  'resourcepacks',
] as const;

/**
 * Copies the player's settings and resource packs to a new game folder. Rejects only if cancelled.
 */
export async function seedGameFolder(
  mcDir: string,
  kezGameDir: string,
  signal: AbortSignal,
): Promise<void> {
  const existing: string[] = await readdir(kezGameDir).catch(() => []);
  for (const name of SEEDS) {
    const target = join(kezGameDir, name);
    try {
      // Replace an empty folder. `rmdir` fails for any other, which then stays.
      if (existing.includes(name)) await rmdir(target);
      await copyComplete(join(mcDir, name), target, signal);
    } catch (error) {
      signal.throwIfAborted();
      const code = codeOf(error) ?? '';
      if (!/^(ENOENT|ENOTDIR|ENOTEMPTY|EEXIST)$/.test(code)) {
        logger.warn(`wizard: failed to seed ${name} (${code})`);
      }
    }
  }
}

/** Copies to a temporary name first, so that the copy is complete or missing. */
async function copyComplete(from: string, to: string, signal: AbortSignal): Promise<void> {
  const unfinished = `${to}.part`;
  const source = await realpath(from);
  await rm(unfinished, { recursive: true, force: true });
  try {
    await cp(source, unfinished, {
      recursive: true,
      // Clone files if the disk supports it: large packs then take no space.
      mode: constants.COPYFILE_FICLONE,
      // Runs before each file.
      filter() {
        signal.throwIfAborted();
        return true;
      },
    });
    await renameWithRetry(unfinished, to);
  } catch (error) {
    await rm(unfinished, { recursive: true, force: true }).catch(() => {});
    throw error;
  }
}
