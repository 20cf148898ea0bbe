import { existsSync } from 'node:fs';
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { dirname, join, relative, sep } from 'node:path';
import { type Zippable, zipSync } from 'fflate';
import { CodedError, codeOf } from '#shared/codedError';
import {
  AVATAR_MANIFEST,
  type AvatarLibraryLink,
  type AvatarManifest,
  type AvatarModelFile,
} from '#shared/faces/storedAvatar';
import { isRecord } from '#shared/json';
import { assertCompanionExists } from '../companions/liveWork';
import { assertScopedTurn, trackScopedWrite } from '../profile/barrier';
import { paths } from '../profile/paths';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { renameWithRetry } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { readObject, writeJson } from '../storage/files';
import type { Model } from './modelParts';
import { readArchive, readModel } from './readModel';
import { withoutMetadata } from './withoutMetadata';

const MANIFEST_VERSION = 2;

const changed = new Listeners<{ characterId: string; manifest: AvatarManifest | null }>(
  'stored avatars',
);
/** Notifies listeners when an avatar is imported or removed, or its accessories change. */
export const onStoredAvatarChanged = changed.add.bind(changed);

/** Updates all views of a companion, for example after her face has changed. */
export const notifyAvatarChange = async (characterId: string) =>
  changed.notify({ characterId, manifest: await getAvatarManifest(characterId) });

/** Returns the folders for a companion's avatar in the open profile. */
const placeOf = (characterId: string) => ({
  folder: paths.avatarsDir(characterId),
  swap: paths.avatarSwapDir(characterId),
  memoryDir: paths.memoryDir(characterId),
});
type Place = ReturnType<typeof placeOf>;

/** Runs one task at a time for each avatar, after completing an interrupted replacement. */
const runAlone = <T>(place: Place, work: () => Promise<T>): Promise<T> =>
  withFileLock(place.folder, async () => {
    await endSwap(place);
    return work();
  });

interface Change {
  /**
   * The avatar that was stored when the work began, if any. If another one has been stored since,
   * the change is refused: the user may have imported a model during a download.
   */
  expected?: AvatarManifest | null;
}

/** Runs a change to a stored avatar. Refuses it if another profile has opened since. */
const changeAlone = <T>(place: Place, { expected }: Change, work: () => Promise<T>): Promise<T> =>
  trackScopedWrite(
    runAlone(place, async () => {
      assertScopedTurn();
      if (
        expected !== undefined &&
        (await readManifest(place))?.importedAt !== expected?.importedAt
      ) {
        throw new CodedError('AVATAR_CHANGED', 'another avatar was imported meanwhile');
      }
      return work();
    }),
  );

/** Replaces a companion's avatar with the model in an archive. */
export async function importAvatarZip(
  characterId: string,
  zip: Uint8Array,
  { library, ...change }: Change & { library?: AvatarLibraryLink } = {},
): Promise<AvatarManifest> {
  const place = placeOf(characterId);
  const model = await readArchive(zip);
  return changeAlone(place, change, async () => {
    assertCompanionExists(place.memoryDir);
    const manifest = await replaceAvatar(place, model, { library });
    changed.notify({ characterId, manifest });
    return manifest;
  });
}

async function replaceAvatar(
  place: Place,
  { files, ...model }: Model,
  { accessories, library }: Pick<AvatarManifest, 'accessories' | 'library'>,
): Promise<AvatarManifest> {
  const { kind, name, entry, expressions, emotions } = model;
  const manifest: AvatarManifest = {
    version: MANIFEST_VERSION,
    ...(kind && { kind }),
    name,
    entry,
    importedAt: new Date().toISOString(),
    bytes: [...files.values()].reduce((sum, { length }) => sum + length, 0),
    expressions,
    emotions,
    ...(accessories && { accessories }),
    ...(library && { library }),
  };
  const newFolder = join(place.swap, 'new');
  try {
    for (const [path, bytes] of files) {
      await mkdir(dirname(join(newFolder, path)), { recursive: true });
      await writeFile(join(newFolder, path), bytes, { flush: true });
    }
    await writeJson(join(newFolder, AVATAR_MANIFEST), manifest);
    await renameIfThere(place.folder, join(place.swap, 'old'));
    await renameWithRetry(newFolder, place.folder);
  } finally {
    await endSwap(place);
  }
  return manifest;
}

/**
 * Ends a replacement. If the new avatar isn't in place, for example after a crash, the old one
 * returns.
 */
async function endSwap({ folder, swap }: Place): Promise<void> {
  if (!existsSync(swap)) return;
  if (!existsSync(folder)) await renameIfThere(join(swap, 'old'), folder);
  await rm(swap, { recursive: true, force: true }).catch((error) =>
    logger.warn(`an old avatar could not be cleared away yet: ${error.message}`),
  );
}

const renameIfThere = (from: string, to: string) =>
  renameWithRetry(from, to).catch((error) => {
    if (codeOf(error) !== 'ENOENT') throw error;
  });

/** Resolves to `null` if there is no avatar that can be shown. */
export function getAvatarManifest(characterId: string): Promise<AvatarManifest | null> {
  const place = placeOf(characterId);
  return runAlone(place, () => readManifest(place)).catch(() => null);
}

async function readManifest(place: Place): Promise<AvatarManifest | null> {
  const stored = await readObject(join(place.folder, AVATAR_MANIFEST));
  if (typeof stored?.entry !== 'string') return null;
  if (stored.version === MANIFEST_VERSION) return stored as unknown as AvatarManifest;
  if (stored.version !== 1) return null;
  return upgrade(place, stored.accessories).catch((error) => {
    logger.warn(`an avatar of an earlier version can't be read: ${error.message}`);
    return null;
  });
}

async function upgrade(place: Place, accessories: unknown): Promise<AvatarManifest> {
  const files = await readFiles(place);
  const model = readModel(new Map(files.map(({ path, bytes }) => [path, bytes])), {
    checkImages: false,
  });
  const worn = isRecord(accessories) ? accessories : {};
  const kept = model.expressions.filter(({ name }) => Object.hasOwn(worn, name) && worn[name]);
  return replaceAvatar(place, model, { accessories: accessoriesOf(kept.map(({ name }) => name)) });
}

const accessoriesOf = (names: readonly string[]): AvatarManifest['accessories'] =>
  names.length > 0 ? Object.fromEntries(names.map((name) => [name, true])) : undefined;

/** Changes the manifest that is stored when the change's turn comes. */
function editManifest(
  characterId: string,
  change: Change,
  edit: (manifest: AvatarManifest) => AvatarManifest,
): Promise<AvatarManifest | null> {
  const place = placeOf(characterId);
  return changeAlone(place, change, async () => {
    const stored = await readManifest(place);
    if (!stored) return null;
    const manifest = edit(stored);
    if (manifest !== stored) await writeJson(join(place.folder, AVATAR_MANIFEST), manifest);
    changed.notify({ characterId, manifest });
    return manifest;
  });
}

export const setAvatarAccessory = (characterId: string, name: string, on: boolean) =>
  editManifest(characterId, {}, (stored) => {
    if (!stored.expressions.some((expression) => expression.name === name)) return stored;
    const { accessories = {}, ...rest } = stored;
    const others = Object.keys(accessories).filter((worn) => worn !== name);
    const worn = accessoriesOf(on ? [...others, name] : others);
    return { ...rest, ...(worn && { accessories: worn }) };
  });

/** Stores which avatar of the hosted library the stored one is a copy of. */
export const setAvatarLibraryLink = (
  characterId: string,
  link: AvatarLibraryLink | null,
  change: Change = {},
) =>
  editManifest(characterId, change, ({ library: _, ...manifest }) => ({
    ...manifest,
    ...(link && { library: link }),
  }));

/** Removes an avatar, and resolves to its manifest. */
export function removeAvatar(
  characterId: string,
  change: Change = {},
): Promise<AvatarManifest | null> {
  const place = placeOf(characterId);
  return changeAlone(place, change, async () => {
    const stored = await readManifest(place).catch(() => null);
    await rm(place.folder, { recursive: true, force: true });
    changed.notify({ characterId, manifest: null });
    return stored;
  });
}

/** Returns the files of the model, sorted by path. */
export function listAvatarModelFiles(
  characterId: string,
): Promise<{ path: string; file: string }[]> {
  const place = placeOf(characterId);
  return runAlone(place, () => listFiles(place)).catch(() => []);
}

export function readAvatarModelFiles(characterId: string): Promise<AvatarModelFile[]> {
  const place = placeOf(characterId);
  return runAlone(place, () => readFiles(place)).catch(() => []);
}

async function listFiles({ folder }: Place) {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true });
  return entries
    .filter((entry) => entry.isFile())
    .map(({ parentPath, name }) => {
      const file = join(parentPath, name);
      return { path: relative(folder, file).replaceAll(sep, '/'), file };
    })
    .filter(({ path }) => path !== AVATAR_MANIFEST)
    .sort((a, b) => (a.path < b.path ? -1 : 1));
}

async function readFiles(place: Place): Promise<AvatarModelFile[]> {
  const files = await listFiles(place);
  return Promise.all(files.map(async ({ path, file }) => ({ path, bytes: await readFile(file) })));
}

const COMPRESSED = /\.(png|jpe?g|webp)$/i;
const UNIX = 3;

/**
 * Returns the stored model as an archive to share, without its pictures' metadata. The same model
 * always results in the same bytes.
 */
export async function zipStoredAvatar(characterId: string): Promise<Uint8Array | null> {
  if (!(await getAvatarManifest(characterId))) return null;
  const files = await readAvatarModelFiles(characterId);
  if (files.length === 0) return null;
  // Archives contain local time, which would differ between time zones.
  const mtime = new Date(2000, 0, 1);
  const entries: Zippable = {};
  for (const { path, bytes } of files) {
    const level = COMPRESSED.test(path) ? 0 : 6;
    entries[path] = [await withoutMetadata(bytes), { level, mtime, os: UNIX }];
  }
  return zipSync(entries);
}
