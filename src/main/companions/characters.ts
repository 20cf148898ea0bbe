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
import { readCharacter, readInTurn, removeFile, writeCharacter } from './characterFile';
import { addToIndex, readOrder, removeFromIndex } from './characterIndex';
import { noteChanges } from './cloud/parts';
import { queueChange } from './cloud/queueChange';
import { LegacyShapeError } from './legacyShape';

// Every path is taken before the first wait: the active profile may change meanwhile. Work that began
// earlier names its profile.

const saved = new Listeners<string>('companion saved');

/** `listener` hears the id of each companion that was saved; the returned function ends that. */
export const onCharacterSaved = (listener: (id: string) => void) => saved.add(listener);

/** A profile's companions in display order; those that can't be read are left out. */
export async function listCharacters(scope = getActiveScope()): Promise<Character[]> {
  const indexPath = pathsOf(scope).indexPath();
  const folder = dirname(indexPath);
  const [order, onDisk] = await Promise.all([readOrder(indexPath), idsIn(folder)]);
  const indexed = new Set(order);
  const ids = [...indexed, ...onDisk.filter((id) => !indexed.has(id))];
  const loaded = await Promise.all(ids.map((id) => readForList(join(folder, `${id}.json`))));
  const characters = loaded.filter((character) => character !== null);
  // What the index lost comes back at its end.
  const lost = characters.map(({ id }) => id).filter((id) => !indexed.has(id));
  if (lost.length > 0) {
    await addToIndex(indexPath, lost);
    logger.info(
      `characters/index.json was missing ${lost.length} on-disk character(s); re-indexed: ${lost.join(', ')}`,
    );
  }
  return characters;
}

/** The files of the active profile's companions that the last listing couldn't read. */
export const unreadCompanions = (): string[] =>
  fileTroubles().filter((path) => dirname(path) === paths.charactersDir());

/** All ids in a profile, also of companions that can't be read. */
export const storedIds = (scope = getActiveScope()) => idsIn(pathsOf(scope).charactersDir());

async function idsIn(folder: string): Promise<string[]> {
  const files = await readdir(folder).catch(unlessMissing);
  return files
    .filter((file) => file.endsWith('.json'))
    .map((file) => basename(file, '.json'))
    .filter((id) => SCOPE_UUID_RE.test(id));
}

/** Whoever can't be seen just now isn't gone. */
export function unlessMissing(error: Error): string[] {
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

/** Takes a file that no build reads any more out of the listing; its text may still matter. */
async function setAside(path: string): Promise<void> {
  await rename(path, `${path}.legacy`).catch(() => {});
  await removeFromIndex(join(dirname(path), 'index.json'), basename(path, '.json'));
}

/** Null when there is none; throws when it can't be read. */
export const getCharacter = (id: string, scope = getActiveScope()): Promise<Character | null> =>
  readCharacter(pathsOf(scope).characterPath(id));

interface Change {
  /** Whose companion it is, where that isn't the active profile. */
  scope?: string;
  /** Leaves the cloud as it is. */
  onlyHere?: boolean;
  /** What she is to be for others, and isn't yet; null where nothing of the kind is left to do. */
  becomes?: Visibility | null;
  /** Whether the program changes her by itself: anything newer in the cloud then stays. */
  isAutomatic?: boolean;
}

/** Stores a companion, a new one at the end of the list. */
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
  await settleIn(checked.id, scope);
  return checked;
}

/** Changes a companion as it is stored at that moment; null when there is none. */
export async function patchCharacter(
  id: string,
  change: (character: Character) => Character,
  { scope = getActiveScope(), onlyHere, becomes, isAutomatic }: Change = {},
): Promise<Character | null> {
  const path = pathsOf(scope).characterPath(id);
  const changed = await withFileLock(path, async () => {
    const current = await readInTurn(path);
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
 * Stores what comes from elsewhere: `merge` sees what is stored at that moment, null for none, and
 * answers null to leave it. Nobody changes the companion meanwhile, and the cloud isn't told.
 */
export async function takeCharacter(
  id: string,
  merge: (current: Character | null) => Promise<Character | null>,
  scope = getActiveScope(),
): Promise<boolean> {
  const path = pathsOf(scope).characterPath(id);
  const isTaken = await withFileLock(path, async () => {
    const next = await merge(await readInTurn(path));
    if (next) await writeCharacter(path, CharacterSchema.parse(next));
    return next !== null;
  });
  if (isTaken) await settleIn(id, scope);
  return isTaken;
}

async function settleIn(id: string, scope: string): Promise<void> {
  const { memoryDir, indexPath } = pathsOf(scope);
  // She is stored by now, and whoever writes there makes the folder again.
  await mkdir(memoryDir(id), { recursive: true }).catch((error: Error) =>
    logger.warn(`no memory folder for ${id}: ${error.message}`),
  );
  await addToIndex(indexPath(), [id]);
  saved.notify(id);
}

/** Takes a companion off the list; what else is kept of it stays. */
export async function removeCharacter(path: string, indexPath: string): Promise<void> {
  // In the file's turn, or a patch under way would bring the companion back.
  await withFileLock(path, () => removeFile(path));
  noteUsable(path);
  await removeFromIndex(indexPath, basename(path, '.json'));
}
