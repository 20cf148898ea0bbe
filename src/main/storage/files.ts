import { readFile } from 'node:fs';
import { type FileHandle, mkdir, rename, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { promisify } from 'node:util';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { writeFileDurable } from './durable';

/** Takes less than half the time of its namesake in `fs/promises`, which shows with hundreds of files. */
const readWhole = promisify(readFile);

/** A file's text; undefined when there is none. Rejects when there is one that can't be read. */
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

/** The object that a file holds; undefined for a damaged or missing one. Rejects like the above. */
export const readObject = async (path: string) => parseObjectText(await readIfThere(path));

/** The text at the end of a file; a character that its beginning cuts is lost. */
export async function readEnd(file: FileHandle, bytes: number): Promise<string> {
  const { size } = await file.stat();
  const length = Math.min(size, bytes);
  const { buffer } = await file.read(Buffer.alloc(length), 0, length, size - length);
  return buffer.toString();
}

/** Writes a record into a folder that may not be there yet. */
export async function writeJson(path: string, value: object, indent = 2): Promise<void> {
  await mkdir(dirname(path), { recursive: true });
  await writeFileDurable(path, `${JSON.stringify(value, null, indent)}\n`);
}

/** Removes a file or a folder, if it is there. On Windows a virus scanner may hold it for a moment. */
export const removeAll = (path: string): Promise<void> =>
  rm(path, { recursive: true, force: true, maxRetries: 3 });

/** Makes room for a new file where a damaged one lies, which stays to be looked at. */
export async function setAside(path: string): Promise<void> {
  const stamp = new Date().toISOString().replace(/[:.]/g, '-');
  await rename(path, `${path}.unreadable-${stamp}.bak`);
}
