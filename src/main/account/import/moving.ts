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

/** Changes a text file under its lock. A missing file counts as empty. */
export async function mergeInto(dest: string, merge: (current: string) => string): Promise<void> {
  await mkdir(dirname(dest), { recursive: true });
  await withFileLock(dest, async () => {
    const current = (await readIfThere(dest)) ?? '';
    const merged = merge(current);
    if (merged !== current) await writeFileDurable(dest, merged);
  });
}

/** Returns the entries of a folder, or none if it doesn't exist. */
export const entriesOf = (dir: string) =>
  readdir(dir, { withFileTypes: true }).catch((error) => {
    if (codeOf(error) === 'ENOENT') return [];
    throw error;
  });

/** Whether a folder or any folder inside it contains a file. */
export async function dirHasFiles(dir: string): Promise<boolean> {
  for (const entry of await entriesOf(dir)) {
    if (entry.isFile()) return true;
    if (entry.isDirectory() && (await dirHasFiles(join(dir, entry.name)))) return true;
  }
  return false;
}

/** Removes a folder that contains only folders. Rejects if it has a file. */
export async function removeEmptied(dir: string): Promise<void> {
  for (const entry of await entriesOf(dir)) {
    if (entry.isDirectory()) await removeEmptied(join(dir, entry.name));
    else if (!entry.isFile()) await rm(join(dir, entry.name));
  }
  await rmdir(dir).catch((error) => {
    if (codeOf(error) !== 'ENOENT') throw error;
  });
}

/** Moves a folder, unless the destination contains files. Returns whether it was moved. */
export async function moveIfFree(src: string, dest: string): Promise<boolean> {
  if (await dirHasFiles(dest)) return false;
  try {
    await removeEmptied(dest);
    await moveIntoPlace(src, dest);
    return true;
  } catch (error) {
    // A file was written at the destination after the check.
    if (await dirHasFiles(dest)) return false;
    throw error;
  }
}
