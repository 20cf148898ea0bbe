import { mkdir, readdir, rename } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import type { Visibility } from '#shared/account';
import { type Character, CharacterSchema } from '#shared/character';
import { codeOf } from '#shared/codedError';
import { paths, pathsOf } from '../profile/paths';
import { getActiveScope, SCOPE_UUID_RE } from '../profile/scope';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { withFileLock } from '../storage/fileLock';
import { fileTroubles, noteTrouble, noteUsable } from '../storage/troubles';
import { readCharacter, readWhileLocked, removeFile, writeCharacter } from './characterFile';
import { addToIndex, readOrder, removeFromIndex } from './characterIndex';
import { noteChanges } from './cloud/parts';
import { queueChange } from './cloud/queueChange';
import { LegacyShapeError } from './legacyShape';

// Get every path before the first `await`, because another profile may open during it. Work that
// has already waited passes its profile as `scope`.

const saved = new Listeners<string>('companion saved');

/**
 * Calls `listener` with the id of each companion that was saved. Returns a function that stops it.
 */
export const onCharacterSaved = (listener: (id: string) => void) => saved.add(listener);

/** Returns a profile's companions in display order, without those that can't be read. */
export async function listCharacters(scope = getActiveScope()): Promise<Character[]> {
  const indexPath = pathsOf(scope).indexPath();
  const folder = dirname(indexPath);
  const [order, onDisk] = await Promise.all([readOrder(indexPath), idsIn(folder)]);
  const indexed = new Set(order);
  const ids = [...indexed, ...onDisk.filter((id) => !indexed.has(id))];
  const loaded = await Promise.all(ids.map((id) => readForList(join(folder, `${id}.json`))));
  const characters = loaded.filter((character) => character !== null);
  // Companions that are missing in the index are added at its end.
  const lost = characters.map(({ id }) => id).filter((id) => !indexed.has(id));
  if (lost.length > 0) {
    await addToIndex(indexPath, lost);
    logger.info(
      `characters/index.json was missing ${lost.length} on-disk character(s); re-indexed: ${lost.join(', ')}`,
    );
  }
  return characters;
}

/** Returns the files of the active profile's companions that the last listing couldn't read. */
export const unreadCompanions = (): string[] =>
  fileTroubles().filter((path) => dirname(path) === paths.charactersDir());

/** Returns all ids in a profile, including those of unreadable companions. */
export const storedIds = (scope = getActiveScope()) => idsIn(pathsOf(scope).charactersDir());

async function idsIn(folder: string): Promise<string[]> {
  const files = await readdir(folder).catch(emptyIfMissing);
  // If a companion's file is lost, its copy still counts.
  const ids = files.map((file) => file.replace(/\.json(\.bak)?$/, ''));
  return [...new Set(ids)].filter((id) => SCOPE_UUID_RE.test(id));
}

export function emptyIfMissing(error: Error): string[] {
  if (codeOf(error) === 'ENOENT') return [];
  throw error;
}

async function readForList(path: string): Promise<Character | null> {
  try {
    const character = await readCharacter(path);
    noteUsable(path);
    return character;
  } catch (error) {
    if (!(error instanceof LegacyShapeError)) {
      noteTrouble(path, error);
      return null;
    }
    logger.warn(`characters/${basename(path)} failed to load: ${error.message}`);
    await setAside(path);
    return null;
  }
}

/** Takes a file that no version reads any more out of the listing, and keeps its text. */
async function setAside(path: string): Promise<void> {
  await rename(path, `${path}.legacy`).catch(() => {});
  await removeFromIndex(join(dirname(path), 'index.json'), basename(path, '.json'));
}

/** Returns `null` if there is no such companion, and throws if she can't be read. */
export const getCharacter = (id: string, scope = getActiveScope()): Promise<Character | null> =>
  readCharacter(pathsOf(scope).characterPath(id));

interface Change {
  /** The profile of the companion, if that isn't the active one. */
  scope?: string;
  /** Doesn't send the change to the cloud. */
  onlyHere?: boolean;
  /** The visibility that the cloud doesn't know yet; `null` if it knows the current one. */
  becomes?: Visibility | null;
  /** Whether the program makes this change by itself. Newer changes in the cloud then win. */
  isAutomatic?: boolean;
}

/** Stores a companion. A new one is added at the end of the list. */
export async function saveCharacter(
  character: Character,
  { scope = getActiveScope(), onlyHere, becomes }: Change = {},
): Promise<Character> {
  const checked = CharacterSchema.parse(character);
  const path = pathsOf(scope).characterPath(checked.id);
  await withFileLock(path, async () => {
    if (!onlyHere) await queueChange(checked, scope, { becomes });
    await writeCharacter(path, checked);
  });
  await finishSaving(checked.id, scope);
  return checked;
}

/** Changes a companion's stored record. Returns `null` if there is none. */
export async function patchCharacter(
  id: string,
  change: (character: Character) => Character,
  { scope = getActiveScope(), onlyHere, becomes, isAutomatic }: Change = {},
): Promise<Character | null> {
  const path = pathsOf(scope).characterPath(id);
  const changed = await withFileLock(path, async () => {
    const current = await readWhileLocked(path);
    if (!current) return null;
    const changed = CharacterSchema.parse(change(current));
    const next = onlyHere ? changed : noteChanges(current, changed, { isAutomatic });
    if (!onlyHere) await queueChange(next, scope, { before: current, becomes });
    await writeCharacter(path, next);
    return next;
  });
  if (changed) saved.notify(id);
  return changed;
}

/**
 * Stores a companion from elsewhere, without telling the cloud. `merge` gets the stored record or
 * `null`, and returns the new one, or `null` to change nothing. Other changes wait for it.
 */
export async function takeCharacter(
  id: string,
  merge: (current: Character | null) => Promise<Character | null>,
  scope = getActiveScope(),
): Promise<boolean> {
  const path = pathsOf(scope).characterPath(id);
  const isTaken = await withFileLock(path, async () => {
    const next = await merge(await readWhileLocked(path));
    if (next) await writeCharacter(path, CharacterSchema.parse(next));
    return next !== null;
  });
  if (isTaken) await finishSaving(id, scope);
  return isTaken;
}

async function finishSaving(id: string, scope: string): Promise<void> {
  const { memoryDir, indexPath } = pathsOf(scope);
  // The companion is already stored, and the folder is created again when it is needed.
  await mkdir(memoryDir(id), { recursive: true }).catch((error: Error) =>
    logger.warn(`no memory folder for ${id}: ${error.message}`),
  );
  await addToIndex(indexPath(), [id]);
  saved.notify(id);
}

/** Removes a companion's file and her place in the list. Her other data stays. */
export async function removeCharacter(path: string, indexPath: string): Promise<void> {
  // Take the file's lock: otherwise a running patch could write the file again.
  await withFileLock(path, () => removeFile(path));
  noteUsable(path);
  await removeFromIndex(indexPath, basename(path, '.json'));
}
