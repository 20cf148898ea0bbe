import { existsSync } from 'node:fs';
import { copyFile, readdir } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { type Character, CharacterSchema } from '#shared/character';
import { codeOf } from '#shared/codedError';
import { logger } from '../service/log';
import { atomicWrite } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { readIfThere, removeAll, writeJson } from '../storage/files';
import { hasLegacyShape, LegacyShapeError } from './legacyShape';

/** A copy of the last saved version, because nobody could write the persona again. */
const copyOf = (path: string) => `${path}.bak`;

/**
 * Reads a companion, or returns `null` if there is none. Restores a damaged or missing file from its
 * copy. Throws if the file is damaged and the copy can't be read either.
 */
export async function readCharacter(path: string): Promise<Character | null> {
  try {
    const character = await parseFile(path);
    if (character || !existsSync(copyOf(path))) return character;
  } catch (error) {
    if (!isDamage(error)) throw error;
  }
  return withFileLock(path, () => readWhileLocked(path));
}

/** Like `readCharacter`, for callers that hold the file's lock. */
export async function readWhileLocked(path: string): Promise<Character | null> {
  let damage: unknown;
  try {
    const character = await parseFile(path);
    if (character) return character;
  } catch (error) {
    if (!isDamage(error)) throw error;
    damage = error;
  }
  // A deletion removes the copy first, so a copy without its file belongs to a lost companion.
  const copy = await parseFile(copyOf(path)).catch(() => null);
  if (!copy) {
    if (damage) throw damage;
    return null;
  }
  if (damage) await keepDamaged(path);
  await writeJson(path, copy);
  logger.warn(
    `characters/${basename(path)} was ${damage ? 'damaged' : 'missing'}; its copy is back`,
  );
  return copy;
}

/** Whether a file could be read, but doesn't contain a valid companion. */
export const isDamage = (error: unknown): boolean =>
  codeOf(error) === undefined && !(error instanceof LegacyShapeError);

/** Keeps the damaged text, because parts of it may still be useful. */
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

/** Deletes a file, and first its copies and other files beside it. */
export async function removeFile(path: string): Promise<void> {
  const name = basename(path);
  const beside = (await readdir(dirname(path)).catch(() => [])).filter(
    (file) => file.startsWith(`${name}.`) || file.startsWith(`.${name}.`),
  );
  for (const file of [...beside, name]) await removeAll(join(dirname(path), file));
}
