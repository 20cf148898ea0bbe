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

/** A pack whose pictures are all there. */
interface LoadedPack extends RoomPack {
  /** Where it lies, links resolved. */
  dir: string;
  /** The file of each picture, by the path that the manifest has for it. */
  files: ReadonlyMap<string, string>;
}

/** A path that a development run is told in its environment. */
export function devPath(name: string): string | null {
  const path = process.env[name]?.trim();
  return !app.isPackaged && path ? resolve(path) : null;
}

/** The folder of packs that a development run looks into first. */
export const devPacksDir = () => devPath('KEZ_KEZLINK_PACKS');

function packRoots(): [source: RoomPack['source'], folder: string][] {
  const dev = devPacksDir();
  return [
    ...(dev ? [['dev', dev] as [RoomPack['source'], string]] : []),
    ['installed', paths.kezlinkPacksDir()],
    ['bundled', shippedPath('kezlink-packs')],
  ];
}

/** The first whole pack of that name; a broken one leaves the program's own in use. */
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

/** What a page may know of it. */
export const publicPack = ({ id, manifest, rev, source }: LoadedPack): RoomPack => ({
  id,
  manifest,
  rev,
  source,
});

const cache = new Map<string, LoadedPack>();

/** A broken pack isn't looked through anew for each picture of a room. */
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

/** The file of each picture that a manifest names; `missing` is the first that has none. */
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

/** Every picture that the manifest names, once. */
function pathsIn({ components, patternTiles = [] }: RoomManifest): string[] {
  const pictures = components.flatMap(({ frames: { day, dusk, night } }) =>
    [day, dusk, night].flatMap((frame) =>
      frame ? [frame.src, frame.mask, frame.glow, frame.light, frame.glass] : [],
    ),
  );
  const named = [...pictures, ...patternTiles.map(({ tile }) => tile)];
  return [...new Set(named.filter((path) => path !== undefined))];
}

/** The file of a picture, in the pack or in the folder that packs share; none outside of them. */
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

/** The file of a picture that the pack's manifest names; nothing else has one. */
export async function packPicture(id: string, path: string): Promise<string | null> {
  const pack = await loadPack(id);
  // It may have been replaced since the pack was loaded.
  return pack?.files.has(path) ? findPicture(pack.dir, path) : null;
}

const reported = new Set<string>();

function reportPackError(id: string, source: string, errorClass: string): void {
  const key = `${source}:${id}:${errorClass}`;
  if (reported.has(key)) return;
  reported.add(key);
  capture('kezlink_pack_error', { pack_id: id, source, error_class: errorClass });
}
