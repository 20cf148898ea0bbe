import { mkdir, readdir, rm, rmdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { renameWithRetry, writeFileDurable } from '../../storage/durable';
import { withFileLock } from '../../storage/fileLock';
import { readIfThere } from '../../storage/files';

export async function moveIntoPlace(src: string, dest: string): Promise<void> {
  await mkdir(dirname(dest), { recursive: true });
  await renameWithRetry(src, dest);
}

/** Changes a text file in its turn; one that isn't there yet begins as an empty text. */
export async function mergeInto(dest: string, merge: (current: string) => string): Promise<void> {
  await mkdir(dirname(dest), { recursive: true });
  await withFileLock(dest, async () => {
    const current = (await readIfThere(dest)) ?? '';
    const merged = merge(current);
    if (merged !== current) await writeFileDurable(dest, merged);
  });
}

/** What a folder holds; nothing where there is none. */
export const entriesOf = (dir: string) =>
  readdir(dir, { withFileTypes: true }).catch((error) => {
    if (codeOf(error) === 'ENOENT') return [];
    throw error;
  });

/** Whether a file lies in a folder, or in any below it. */
export async function dirHasFiles(dir: string): Promise<boolean> {
  for (const entry of await entriesOf(dir)) {
    if (entry.isFile()) return true;
    if (entry.isDirectory() && (await dirHasFiles(join(dir, entry.name)))) return true;
  }
  return false;
}

/** Removes a folder and those below it. Rejects for a file that has come meanwhile. */
export async function removeEmptied(dir: string): Promise<void> {
  for (const entry of await entriesOf(dir)) {
    if (entry.isDirectory()) await removeEmptied(join(dir, entry.name));
    else if (!entry.isFile()) await rm(join(dir, entry.name));
  }
  await rmdir(dir).catch((error) => {
    if (codeOf(error) !== 'ENOENT') throw error;
  });
}

/** Moves a folder to where no file is yet; false where there are some. */
export async function moveIfFree(src: string, dest: string): Promise<boolean> {
  if (await dirHasFiles(dest)) return false;
  try {
    await removeEmptied(dest);
    await moveIntoPlace(src, dest);
    return true;
  } catch (error) {
    // Somebody has just begun to write there.
    if (await dirHasFiles(dest)) return false;
    throw error;
  }
}
