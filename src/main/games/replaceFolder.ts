import { createHash } from 'node:crypto';
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { paths } from '../profile/paths';
import { errorName, logger } from '../service/log';
import { renameWithRetry } from '../storage/durable';
import { pathExists } from './machine';

// Replaces our mod in the player's game as a whole. If Kez ends halfway, its next start restores
// the old or the new one.

/** Starts the name with a dot, so that games ignore the folder. */
const siblingOf = (folder: string, kind: 'new' | 'old') =>
  join(dirname(folder), `.${basename(folder)}.${kind}`);

const notesDir = () => join(paths.userData(), 'tmp', 'replacing');
/** A note for the next start about the folder that is being replaced. */
const noteOf = (folder: string) =>
  join(notesDir(), createHash('sha256').update(folder).digest('hex').slice(0, 16));

/** `fill` creates the new folder. The old one stays until that has worked. */
export async function replaceFolder(
  folder: string,
  fill: (next: string) => Promise<void>,
): Promise<void> {
  await restoreIfMissing(folder);
  const [next, old] = [siblingOf(folder, 'new'), siblingOf(folder, 'old')];
  const remove = (path: string) => rm(path, { recursive: true, force: true });
  await remove(next);
  await remove(old);
  await mkdir(notesDir(), { recursive: true });
  await writeFile(noteOf(folder), folder);
  try {
    await fill(next);
    await renameWithRetry(folder, old).catch(ignoreMissing);
    await renameWithRetry(next, folder);
  } catch (error) {
    await restoreIfMissing(folder).catch(() => {});
    throw error;
  } finally {
    await remove(next).catch(() => {});
    if (await pathExists(folder)) await remove(old).catch(() => {});
    await rm(noteOf(folder), { force: true });
  }
}

/** Finishes replacements that the last run left incomplete. */
export async function finishReplacing(): Promise<void> {
  for (const name of await readdir(notesDir()).catch(() => [])) {
    const note = join(notesDir(), name);
    try {
      const folder = await readFile(note, 'utf8');
      await restoreIfMissing(folder);
      await rm(siblingOf(folder, 'new'), { recursive: true, force: true });
      await rm(siblingOf(folder, 'old'), { recursive: true, force: true });
      await rm(note);
    } catch (error) {
      logger.warn(`a mod can't be brought back yet: ${errorName(error)}`);
    }
  }
}

async function restoreIfMissing(folder: string): Promise<void> {
  if (await pathExists(folder)) return;
  await renameWithRetry(siblingOf(folder, 'old'), folder).catch(ignoreMissing);
}

function ignoreMissing(error: unknown): void {
  if (codeOf(error) !== 'ENOENT') throw error;
}
