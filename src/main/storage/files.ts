import { readFile } from 'node:fs';
import { type FileHandle, mkdir, rename, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { promisify } from 'node:util';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { writeFileDurable } from './durable';

/** More than twice as fast as `readFile` of `fs/promises`, which matters for hundreds of files. */
const readWhole = promisify(readFile);

/** Returns a file's text, or undefined if it doesn't exist. Rejects if it can't be read. */
export async function readIfThere(
  path: string,
  encoding: BufferEncoding = 'utf8',
): Promise<string | undefined> {
  try {
    return await readWhole(path, encoding);
  } catch (error) {
    if (codeOf(error) === 'ENOENT') return undefined;
    throw error;
  }
}

/**
 * Returns the object in a JSON file, or undefined if the file is damaged or missing. Rejects if it
 * can't be read.
 */
export const readObject = async (path: string) => parseObjectText(await readIfThere(path));

/** Returns the last `bytes` of a file as text. A character that is cut in half is damaged. */
export async function readEnd(file: FileHandle, bytes: number): Promise<string> {
  const { size } = await file.stat();
  const length = Math.min(size, bytes);
  const { buffer } = await file.read(Buffer.alloc(length), 0, length, size - length);
  return buffer.toString();
}

/** Writes a JSON file, and creates its folder if necessary. */
export async function writeJson(path: string, value: object, indent = 2): Promise<void> {
  await mkdir(dirname(path), { recursive: true });
  await writeFileDurable(path, `${JSON.stringify(value, null, indent)}\n`);
}

/**
 * Removes a file or folder if it exists. Retries, because a virus scanner on Windows may hold it.
 */
export const removeAll = (path: string): Promise<void> =>
  rm(path, { recursive: true, force: true, maxRetries: 3 });

/** Renames a damaged file. A new one can then replace it, and the user can inspect it. */
export async function setAside(path: string): Promise<void> {
  const stamp = new Date().toISOString().replace(/[:.]/g, '-');
  await rename(path, `${path}.unreadable-${stamp}.bak`);
}
