import { createHash } from 'node:crypto';
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { paths } from '../profile/paths';
import { errorName, logger } from '../service/log';
import { renameWithRetry } from '../storage/durable';
import { pathExists } from './machine';

// A mod of ours in the player's game is replaced as a whole: whatever ends the program meanwhile, the old one
// or the new one is there, at the latest when it starts again.

/** Games pass over folders whose names begin with a dot. */
const besides = (folder: string, what: 'new' | 'old') =>
  join(dirname(folder), `.${basename(folder)}.${what}`);

const notesDir = () => join(paths.userData(), 'tmp', 'replacing');
/** Says which folder is on its way, for the next start. */
const noteOf = (folder: string) =>
  join(notesDir(), createHash('sha256').update(folder).digest('hex').slice(0, 16));

/** `fill` makes the new folder; the old one stays until it has. */
export async function replaceFolder(
  folder: string,
  fill: (next: string) => Promise<void>,
): Promise<void> {
  await bringBack(folder);
  const [next, old] = [besides(folder, 'new'), besides(folder, 'old')];
  const remove = (path: string) => rm(path, { recursive: true, force: true });
  await remove(next);
  await remove(old);
  await mkdir(notesDir(), { recursive: true });
  await writeFile(noteOf(folder), folder);
  try {
    await fill(next);
    await renameWithRetry(folder, old).catch(unlessMissing);
    await renameWithRetry(next, folder);
  } catch (error) {
    await bringBack(folder).catch(() => {});
    throw error;
  } finally {
    await remove(next).catch(() => {});
    if (await pathExists(folder)) await remove(old).catch(() => {});
    await rm(noteOf(folder), { force: true });
  }
}

/** Finishes what the last run of the program has left half done. */
export async function finishReplacing(): Promise<void> {
  for (const name of await readdir(notesDir()).catch(() => [])) {
    const note = join(notesDir(), name);
    try {
      const folder = await readFile(note, 'utf8');
      await bringBack(folder);
      await rm(besides(folder, 'new'), { recursive: true, force: true });
      await rm(besides(folder, 'old'), { recursive: true, force: true });
      await rm(note);
    } catch (error) {
      logger.warn(`a mod can't be brought back yet: ${errorName(error)}`);
    }
  }
}

async function bringBack(folder: string): Promise<void> {
  if (await pathExists(folder)) return;
  await renameWithRetry(besides(folder, 'old'), folder).catch(unlessMissing);
}

function unlessMissing(error: unknown): void {
  if (codeOf(error) !== 'ENOENT') throw error;
}
