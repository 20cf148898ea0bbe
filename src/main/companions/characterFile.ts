import { copyFile, readdir } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { type Character, CharacterSchema } from '#shared/character';
import { codeOf } from '#shared/codedError';
import { logger } from '../service/log';
import { atomicWrite } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { readIfThere, removeAll, writeJson } from '../storage/files';
import { hasLegacyShape, LegacyShapeError } from './legacyShape';

/** Beside a companion's file lies what it last held: nobody could write her persona again. */
const copyOf = (path: string) => `${path}.bak`;

/**
 * Null when there is none. A damaged file gets back what its copy holds; throws when neither can be
 * read as a companion.
 */
export const readCharacter = (path: string): Promise<Character | null> =>
  parseFile(path).catch((error) => {
    if (!isDamage(error)) throw error;
    return withFileLock(path, () => readInTurn(path));
  });

/** The same for whoever has the file's turn. */
export async function readInTurn(path: string): Promise<Character | null> {
  try {
    return await parseFile(path);
  } catch (error) {
    const copy = isDamage(error) && (await parseFile(copyOf(path)).catch(() => null));
    if (!copy) throw error;
    await keepDamaged(path);
    await writeJson(path, copy);
    logger.warn(`characters/${basename(path)} was damaged; its copy is back`);
    return copy;
  }
}

/** Whether a file could be read, and makes no companion. */
export const isDamage = (error: unknown): boolean =>
  codeOf(error) === undefined && !(error instanceof LegacyShapeError);

/** Somebody may still want what is left of the old text. */
export const keepDamaged = (path: string): Promise<void> => copyFile(path, `${path}.damaged`);

async function parseFile(path: string): Promise<Character | null> {
  const text = await readIfThere(path);
  const stored = text === undefined ? null : JSON.parse(text);
  if (!stored) return null;
  if (hasLegacyShape(stored)) throw new LegacyShapeError(basename(path, '.json'));
  return CharacterSchema.parse(stored);
}

export async function writeCharacter(path: string, character: Character): Promise<Character> {
  await writeJson(path, character);
  await atomicWrite(copyOf(path), JSON.stringify(character)).catch((error) =>
    logger.warn(`no copy of characters/${basename(path)}: ${error.message}`),
  );
  return character;
}

/** Removes the file, and before it all that was kept or left beside it. */
export async function removeFile(path: string): Promise<void> {
  const name = basename(path);
  const beside = (await readdir(dirname(path)).catch(() => [])).filter(
    (file) => file.startsWith(`${name}.`) || file.startsWith(`.${name}.`),
  );
  for (const file of [...beside, name]) await removeAll(join(dirname(path), file));
}
