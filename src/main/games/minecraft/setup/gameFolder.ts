import { constants } from 'node:fs';
import { cp, readdir, realpath, rm, rmdir } from 'node:fs/promises';
import { join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { logger } from '../../../service/log';
import { renameWithRetry } from '../../../storage/durable';

/** What the player would miss at once in a new folder of the game. */
const SEEDS = [
  'options.txt',
  'servers.dat',
  'optionsof.txt',
  'optionsshaders.txt',
  'resourcepacks',
] as const;

/** Copies the player's settings and looks there, once. Rejects only when cancelled. */
export async function seedGameFolder(
  mcDir: string,
  kezGameDir: string,
  signal: AbortSignal,
): Promise<void> {
  const there: string[] = await readdir(kezGameDir).catch(() => []);
  for (const name of SEEDS) {
    const target = join(kezGameDir, name);
    try {
      // An empty folder of resource packs is as good as none, and goes; no other does.
      if (there.includes(name)) await rmdir(target);
      await copyWhole(join(mcDir, name), target, signal);
    } catch (error) {
      signal.throwIfAborted();
      const code = codeOf(error) ?? '';
      if (!/^(ENOENT|ENOTDIR|ENOTEMPTY|EEXIST)$/.test(code)) {
        logger.warn(`wizard: failed to seed ${name} (${code})`);
      }
    }
  }
}

/** It is there whole or not at all. */
async function copyWhole(from: string, to: string, signal: AbortSignal): Promise<void> {
  const unfinished = `${to}.part`;
  const source = await realpath(from);
  await rm(unfinished, { recursive: true, force: true });
  try {
    await cp(source, unfinished, {
      recursive: true,
      // Where the disk can, a copy of large packs takes no room.
      mode: constants.COPYFILE_FICLONE,
      // Called before each file.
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
