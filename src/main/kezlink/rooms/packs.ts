import { readFile, realpath, stat } from 'node:fs/promises';
import { dirname, join, resolve, sep } from 'node:path';
import { app } from 'electron';
import { parseRoomManifest, type RoomManifest } from '#shared/rooms/manifest';
import { isRoomPresetId, ROOM_PRESET_IDS } from '#shared/rooms/names';
import { type RoomPack, SHARED_PACK_DIR, sharedRel } from '#shared/rooms/pack';
import { paths } from '../../profile/paths';
import { shippedPath } from '../../run/shipped';
import { loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';

const logger = loggerFor('kezlink');

const MANIFEST_NAME = 'manifest.json';
const MANIFEST_MAX_BYTES = 1024 * 1024;
export const PACK_FILE_MAX_BYTES = 24 * 1024 * 1024;

/** A pack with all of its pictures. */
interface LoadedPack extends RoomPack {
  /** The pack's folder, with links resolved. */
  dir: string;
  /** The file of each picture, by its path in the manifest. */
  files: ReadonlyMap<string, string>;
}

/** Returns a path from the environment of a development run. */
export function devPath(name: string): string | null {
  const path = process.env[name]?.trim();
  return !app.isPackaged && path ? resolve(path) : null;
}

/** Returns the folder of packs that a development run checks first. */
export const devPacksDir = () => devPath('KEZ_KEZLINK_PACKS');

function packRoots(): [source: RoomPack['source'], folder: string][] {
  const dev = devPacksDir();
  return [
    ...(dev ? [['dev', dev] as [RoomPack['source'], string]] : []),
    ['installed', paths.kezlinkPacksDir()],
    ['bundled', shippedPath('kezlink-packs')],
  ];
}

/**
 * Returns the first complete pack of that name. If an installed one is broken, the program's own is
 * used.
 */
export async function loadPack(id: string): Promise<LoadedPack | null> {
  if (!isRoomPresetId(id)) return null;
  for (const [source, root] of packRoots()) {
    const pack = await loadPackAt(join(root, id), id, source);
    if (pack) return pack;
  }
  return null;
}

export async function listPacks(): Promise<LoadedPack[]> {
  const packs = await Promise.all(ROOM_PRESET_IDS.map(loadPack));
  return packs.filter((pack) => pack !== null);
}

/** Returns the parts of a pack that pages may get. */
export const publicPack = ({ id, manifest, rev, source }: LoadedPack): RoomPack => ({
  id,
  manifest,
  rev,
  source,
});

const cache = new Map<string, LoadedPack>();

/** Broken packs aren't checked again for a few seconds, because a room asks for many pictures. */
const refused = new Map<string, { dir: string; rev: number; at: number }>();
const REFUSED_FOR_MS = 5000;

async function loadPackAt(
  folder: string,
  id: RoomPack['id'],
  source: RoomPack['source'],
): Promise<LoadedPack | null> {
  const key = `${source}:${id}`;
  const dir = await realpath(folder).catch(() => null);
  if (!dir) return null;
  const path = join(dir, MANIFEST_NAME);
  const facts = await stat(path).catch(() => null);
  const rev = Math.floor(facts?.mtimeMs ?? 0);
  const last = refused.get(key);
  if (last?.dir === dir && last.rev === rev && Date.now() - last.at < REFUSED_FOR_MS) return null;
  const refuse = (errorClass: string, why: string) => {
    refused.set(key, { dir, rev, at: Date.now() });
    reportPackError(id, source, errorClass);
    logger.warn(`pack ${id}: ${why}`);
    return null;
  };
  if (!facts?.isFile()) return refuse('manifest_missing', 'manifest missing or too big');
  if (facts.size > MANIFEST_MAX_BYTES)
    return refuse('manifest_too_big', 'manifest missing or too big');

  const cached = cache.get(key);
  if (cached?.dir === dir && cached.rev === rev) return cached;

  let content: unknown;
  try {
    content = JSON.parse(await readFile(path, 'utf8'));
  } catch (error) {
    return refuse('manifest_unreadable', `unreadable manifest: ${(error as Error).message}`);
  }
  const manifest = parseRoomManifest(content);
  if (!manifest) return refuse('manifest_invalid', 'manifest failed validation');
  if (manifest.id !== id) {
    return refuse('id_mismatch', `manifest id "${manifest.id}" does not match its dir`);
  }
  const { files, missing } = await picturesOf(dir, manifest);
  if (missing) {
    return refuse('file_missing', `refused, "${missing}" is missing or outside the pack`);
  }
  const pack = { id, manifest, rev, source, dir, files };
  cache.set(key, pack);
  return pack;
}

/** Finds the file of each picture in a manifest. `missing` is the first picture without one. */
export async function picturesOf(dir: string, manifest: RoomManifest) {
  const files = new Map<string, string>();
  const paths = pathsIn(manifest);
  await Promise.all(
    paths.map(async (path) => {
      const file = await findPicture(dir, path);
      if (file) files.set(path, file);
    }),
  );
  return { files, missing: paths.find((path) => !files.has(path)) };
}

/** Returns the path of every picture in the manifest, without repeats. */
function pathsIn({ components, patternTiles = [] }: RoomManifest): string[] {
  const pictures = components.flatMap(({ frames: { day, dusk, night } }) =>
    [day, dusk, night].flatMap((frame) =>
      frame ? [frame.src, frame.mask, frame.glow, frame.light, frame.glass] : [],
    ),
  );
  const named = [...pictures, ...patternTiles.map(({ tile }) => tile)];
  return [...new Set(named.filter((path) => path !== undefined))];
}

/**
 * Finds a picture's file in the pack or in the folder that packs share. Ignores files outside of
 * them.
 */
async function findPicture(packDir: string, path: string): Promise<string | null> {
  const shared = sharedRel(path);
  if (!shared) return fileWithin(packDir, path);
  for (const root of [dirname(packDir), shippedPath('kezlink-packs')]) {
    const folder = await realpath(join(root, SHARED_PACK_DIR)).catch(() => null);
    const file = folder && (await fileWithin(folder, shared));
    if (file) return file;
  }
  return null;
}

async function fileWithin(folder: string, path: string): Promise<string | null> {
  try {
    const file = await realpath(resolve(folder, path));
    const facts = await stat(file);
    const fits = facts.isFile() && facts.size <= PACK_FILE_MAX_BYTES;
    return fits && file.startsWith(folder + sep) ? file : null;
  } catch {
    return null;
  }
}

/** Returns the file of a picture, if the pack's manifest names it. */
export async function packPicture(id: string, path: string): Promise<string | null> {
  const pack = await loadPack(id);
  // Look for the file again, because it may have been replaced since the pack was loaded.
  return pack?.files.has(path) ? findPicture(pack.dir, path) : null;
}

const reported = new Set<string>();

function reportPackError(id: string, source: string, errorClass: string): void {
  const key = `${source}:${id}:${errorClass}`;
  if (reported.has(key)) return;
  reported.add(key);
  capture('kezlink_pack_error', { pack_id: id, source, error_class: errorClass });
}
