import { createWriteStream } from 'node:fs';
import { chmod, mkdir, open, readdir, readFile, rm, stat } from 'node:fs/promises';
import { dirname, join, resolve, sep } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { setTimeout as sleep } from 'node:timers/promises';
import type { GameId } from '#shared/games/names';
import { GAME_PACKS } from '#shared/games/packs';
import { loggerFor } from '../../service/log';
import { codesOf } from '../../service/reach';
import { renameWithRetry } from '../../storage/durable';
import type { PackEntry } from './manifest';

const log = loggerFor('kez/game-packs');

/** Virus scanners lock new files for a moment. */
const UNPACK_BACKOFF_MS = [1000, 3000];
const MARKER = 'pack.json';
const PARALLEL_FLUSHES = 32;

export const isSafeZipEntryName = (name: string): boolean =>
  name !== '' && !/^([/\\]|[A-Za-z]:)|\0/.test(name) && !name.split(/[/\\]+/).includes('..');

export const isFileLockError = (error: unknown): boolean =>
  codesOf(error).some((code) => /^(EPERM|EBUSY|EACCES)$/.test(code)) ||
  /\b(EPERM|EBUSY|EACCES)\b/.test(String((error as Error)?.message));

/** Unpacks a pack. The folder is either complete or missing. */
export async function unpackPack(
  zip: Uint8Array,
  entry: PackEntry,
  root: string,
  backoffMs: readonly number[] = UNPACK_BACKOFF_MS,
): Promise<void> {
  for (let attempt = 1; ; attempt++) {
    const staging = `${root}.extracting${attempt > 1 ? `-${attempt}` : ''}`;
    try {
      await unpackInto(zip, staging);
      await checkPack(staging, entry);
      await rm(root, { recursive: true, force: true });
      return await renameWithRetry(staging, root);
    } catch (error) {
      await rm(staging, { recursive: true, force: true }).catch(() => {});
      if (!isFileLockError(error)) throw error;
      const { message } = error as Error;
      const backoff = backoffMs[attempt - 1];
      if (backoff === undefined) {
        throw new Error(
          `could not unpack ${entry.file} after ${attempt} tries (${message}). An antivirus may be blocking Kez's game files: allow Kez in your antivirus, then try again.`,
          { cause: error },
        );
      }
      log.warn(`unpack attempt ${attempt} hit a locked file (${message}); retrying`);
      await sleep(backoff);
    }
  }
}

/** Unpacks an archive into an empty folder. Rejects entries that lead outside. */
export async function unpackInto(zip: Uint8Array, folder: string): Promise<void> {
  await rm(folder, { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  const bytes = Buffer.from(zip.buffer, zip.byteOffset, zip.byteLength);
  const { fromBufferPromise } = await import('yauzl');
  // Check names here: the library's own error wouldn't name the entry.
  const archive = await fromBufferPromise(bytes, { decodeStrings: false });
  const files: string[] = [];
  for await (const file of archive.eachEntry()) {
    const name = file.fileName.toString();
    const target = resolve(folder, name);
    const isWithin = target === resolve(folder) || target.startsWith(resolve(folder) + sep);
    if (!isSafeZipEntryName(name) || !isWithin) throw new Error(`unsafe zip entry: ${name}`);
    if (name.endsWith('/')) {
      await mkdir(target, { recursive: true });
      continue;
    }
    await mkdir(dirname(target), { recursive: true });
    await pipeline(await archive.openReadStreamPromise(file), createWriteStream(target));
    files.push(target);
    const mode = (file.externalFileAttributes >>> 16) & 0o777;
    if (mode) await chmod(target, mode).catch(() => {});
  }
  await flush(files);
}

/** Flushes files to the disk, so that a power failure can't leave empty ones. */
async function flush(files: readonly string[]): Promise<void> {
  const remaining = files.values();
  const flushNext = async () => {
    for (const path of remaining) {
      const file = await open(path, 'r+');
      await file.sync().finally(() => file.close());
    }
  };
  // Flushing in parallel takes a tenth of the time.
  await Promise.all(Array.from({ length: PARALLEL_FLUSHES }, flushNext));
}

async function checkPack(folder: string, { file, game, treeHash }: PackEntry): Promise<void> {
  const marker = await readMarker(folder).catch(() => null);
  if (!marker) throw new Error(`${file} has no ${MARKER}`);
  if (marker.game !== game || marker.treeHash !== treeHash) {
    throw new Error(`${file} ${MARKER} does not match the manifest`);
  }
  const problem = await treeProblem(folder, game as GameId);
  if (problem) throw new Error(`${file} is incomplete: ${problem}`);
}

const readMarker = async (folder: string): Promise<Record<string, unknown>> =>
  JSON.parse(await readFile(join(folder, MARKER), 'utf8'));

const isFile = (path: string) =>
  stat(path).then(
    (facts) => facts.isFile(),
    () => false,
  );

/** Returns the required files that are missing. */
export async function missingPayload(folder: string, game: GameId): Promise<string[]> {
  const { required } = GAME_PACKS[game];
  const exists = await Promise.all([MARKER, ...required].map((path) => isFile(join(folder, path))));
  return [MARKER, ...required].filter((_, i) => !exists[i]);
}

/** Returns what is wrong with an unpacked pack, or `null`. */
export async function treeProblem(folder: string, game: GameId): Promise<string | null> {
  try {
    const missing = await missingPayload(folder, game);
    if (missing.length > 0) return `missing ${missing.join(', ')}`;
    const marker = await readMarker(folder);
    const entries = await readdir(folder, { recursive: true, withFileTypes: true });
    const paths = entries
      .filter((entry) => entry.isFile())
      .map(({ parentPath, name }) => join(parentPath, name))
      .filter((path) => path !== join(folder, MARKER));
    const sizes = await Promise.all(paths.map(async (path) => (await stat(path)).size));
    const found = { files: sizes.length, bytes: sizes.reduce((sum, size) => sum + size, 0) };
    for (const key of ['files', 'bytes'] as const) {
      const listed = marker[key];
      // Older packs don't list their size.
      if (typeof listed !== 'number' || found[key] >= listed) continue;
      return `holds ${found[key]} ${key}, ${MARKER} lists ${listed}`;
    }
    return null;
  } catch (error) {
    return (error as Error).message;
  }
}
