import { mkdir, readdir, rename } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { type Character, CharacterSchema } from '#shared/character';
import { codeOf } from '#shared/codedError';
import { paths } from '../profile/paths';
import { SCOPE_UUID_RE } from '../profile/scope';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { withFileLock } from '../storage/fileLock';
import { fileTroubles, noteTrouble, noteUsable } from '../storage/troubles';
import { readCharacter, readInTurn, removeFile, writeCharacter } from './characterFile';
import { addToIndex, readOrder, removeFromIndex } from './characterIndex';
import { LegacyShapeError } from './legacyShape';

// Every path is taken before the first wait: the active profile may change meanwhile.

const saved = new Listeners<string>('companion saved');

/** `listener` hears the id of each companion that was saved; the returned function ends that. */
export const onCharacterSaved = (listener: (id: string) => void) => saved.add(listener);

/** The active profile's companions in display order; those that can't be read are left out. */
export async function listCharacters(): Promise<Character[]> {
  const indexPath = paths.indexPath();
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

/** All ids in the active profile, also of companions that can't be read. */
export const storedIds = () => idsIn(paths.charactersDir());

async function idsIn(folder: string): Promise<string[]> {
  const files = await readdir(folder).catch(unlessMissing);
  return files
    .filter((file) => file.endsWith('.json'))
    .map((file) => basename(file, '.json'))
    .filter((id) => SCOPE_UUID_RE.test(id));
}

/** Whoever can't be seen just now isn't gone. */
function unlessMissing(error: Error): string[] {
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
export const getCharacter = (id: string): Promise<Character | null> =>
  readCharacter(paths.characterPath(id));

/** Stores a companion, a new one at the end of the list. */
export async function saveCharacter(character: Character): Promise<Character> {
  const checked = CharacterSchema.parse(character);
  const path = paths.characterPath(checked.id);
  const indexPath = paths.indexPath();
  const memoryDir = paths.memoryDir(checked.id);
  await withFileLock(path, () => writeCharacter(path, checked));
  await mkdir(memoryDir, { recursive: true });
  await addToIndex(indexPath, [checked.id]);
  saved.tell(checked.id);
  return checked;
}

/** Changes a companion as it is stored at that moment; null when there is none. */
export async function patchCharacter(
  id: string,
  change: (character: Character) => Character,
): Promise<Character | null> {
  const path = paths.characterPath(id);
  const changed = await withFileLock(path, async () => {
    const current = await readInTurn(path);
    return current && writeCharacter(path, CharacterSchema.parse(change(current)));
  });
  if (changed) saved.tell(id);
  return changed;
}

/** Takes a companion off the list; what else is kept of it stays. */
export async function removeCharacter(path: string, indexPath: string): Promise<void> {
  // In the file's turn, or a patch under way would bring the companion back.
  await withFileLock(path, () => removeFile(path));
  noteUsable(path);
  await removeFromIndex(indexPath, basename(path, '.json'));
}
