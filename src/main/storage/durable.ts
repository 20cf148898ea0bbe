import { randomBytes } from 'node:crypto';
import { closeSync, fsyncSync, openSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { open, rename, rm, writeFile } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { codeOf } from '#shared/codedError';
import { sleepSync } from '../service/pause';
import { fileWrites } from './fileJobs';

type Content = string | Uint8Array;

interface WriteOptions {
  mode?: number;
  /** Cancels the write, and leaves the old file as it was. */
  signal?: AbortSignal;
}

/** Replaces a file and flushes it to the disk. Readers see either the old or the new content. */
export const writeFileDurable = (
  target: string,
  data: Content,
  options?: WriteOptions,
): Promise<void> => fileWrites.track(replaceFile(target, data, options));

async function replaceFile(target: string, data: Content, options?: WriteOptions): Promise<void> {
  const tmp = tmpPathFor(target);
  try {
    await writeFile(tmp, data, { ...options, flush: true });
    await renameWithRetry(tmp, target);
  } catch (error) {
    await rm(tmp, { force: true }).catch(() => {});
    throw error;
  }
  await fsyncDir(dirname(target));
}

/** `writeFileDurable` for moments when no other code may run in between. */
export function writeFileDurableSync(target: string, data: Content): void {
  const tmp = tmpPathFor(target);
  try {
    // Write bytes: Node 20 ignores `flush` for text.
    writeFileSync(tmp, Buffer.from(data), { flush: true });
    renameWithRetrySync(tmp, target);
  } catch (error) {
    removeQuietly(tmp);
    throw error;
  }
  fsyncDirSync(dirname(target));
}

/** Replaces a file without flushing it. Use it for large, frequent or recoverable writes. */
export const atomicWrite = (path: string, contents: Content): Promise<void> =>
  fileWrites.track(replaceFileQuickly(path, contents));

async function replaceFileQuickly(path: string, contents: Content): Promise<void> {
  const tmp = quickTmpPathFor(path);
  try {
    await writeFile(tmp, contents);
    await renameWithRetry(tmp, path);
  } catch (error) {
    await rm(tmp, { force: true }).catch(() => {});
    throw error;
  }
}

export function atomicWriteSync(path: string, contents: Content): void {
  const tmp = quickTmpPathFor(path);
  try {
    writeFileSync(tmp, contents);
    renameWithRetrySync(tmp, path);
  } catch (error) {
    removeQuietly(tmp);
    throw error;
  }
}

function removeQuietly(path: string): void {
  try {
    rmSync(path, { force: true });
  } catch {
    // Ignore this error: the caller throws the one of the write.
  }
}

const tmpPathFor = (target: string) =>
  `${target}.${process.pid}.${randomBytes(4).toString('hex')}.tmp`;

let lastStamp = 0;

/** Returns a path with a unique timestamp, so that simultaneous writes don't share a file. */
function quickTmpPathFor(path: string): string {
  lastStamp = Math.max(Date.now(), lastStamp + 1);
  return join(dirname(path), `.${basename(path)}.tmp.${process.pid}.${lastStamp}`);
}

/** Returns the id of the process that created a temporary file, by the file's name. */
export function writerOf(name: string): number | undefined {
  const [, durable, quick] = /\.(\d+)\.[0-9a-f]{8}\.tmp$|^\..+\.tmp\.(\d+)\.\d+$/.exec(name) ?? [];
  return durable || quick ? Number(durable ?? quick) : undefined;
}

// On Windows a virus scanner or an indexer may hold the old file for a moment.
const RETRYABLE = new Set(['EPERM', 'EBUSY', 'EACCES']);
const RENAME_RETRY_DELAYS_MS = [20, 50, 100, 200, 400];
/** Longer delays for a folder of new files, which a virus scanner reads one by one. */
export const NEW_FOLDER_DELAYS_MS = [...RENAME_RETRY_DELAYS_MS, 1000, 3000];

const isRetryable = (error: unknown, platform: NodeJS.Platform) =>
  platform === 'win32' && RETRYABLE.has(codeOf(error) ?? '');

export async function renameWithRetry(
  from: string,
  to: string,
  { renameFile = rename, platform = process.platform, delays = RENAME_RETRY_DELAYS_MS } = {},
): Promise<void> {
  for (const delay of delays) {
    try {
      return await renameFile(from, to);
    } catch (error) {
      if (!isRetryable(error, platform)) throw error;
    }
    await sleep(delay);
  }
  return renameFile(from, to);
}

export function renameWithRetrySync(
  from: string,
  to: string,
  { renameFile = renameSync, platform = process.platform, wait = sleepSync } = {},
): void {
  for (const delay of RENAME_RETRY_DELAYS_MS) {
    try {
      renameFile(from, to);
      return;
    } catch (error) {
      if (!isRetryable(error, platform)) throw error;
    }
    wait(delay);
  }
  renameFile(from, to);
}

/** Flushes the folder, so that the rename survives a crash. Ignores file systems that refuse. */
async function fsyncDir(dir: string): Promise<void> {
  if (process.platform === 'win32') return;
  try {
    const handle = await open(dir, 'r');
    await handle.sync().finally(() => handle.close());
  } catch {}
}

function fsyncDirSync(dir: string): void {
  if (process.platform === 'win32') return;
  try {
    const fd = openSync(dir, 'r');
    try {
      fsyncSync(fd);
    } finally {
      closeSync(fd);
    }
  } catch {}
}
