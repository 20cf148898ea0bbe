import { lstatSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { logger } from '../service/log';

/** Exists from a factory reset to the next start if another program still had a file open. */
const NOTE = 'unfinished-reset';
/** The next start follows at once. Later, the same names belong to new data. */
const NOTE_EXPIRES_MS = 5 * 60_000;
/** Chats, keys and the sign-in. The shell itself keeps some other files open until the end. */
const PRIVATE = ['profiles', 'session.bin'];

/** Deletes a file, or as much of a folder as possible. Returns whether nothing is left. */
export function erase(path: string): boolean {
  try {
    rmSync(path, { recursive: true, force: true });
    return true;
  } catch {
    // `rmSync` stops at the first file in use, so delete the rest of the folder one by one.
    for (const name of namesIn(path)) erase(join(path, name));
    return false;
  }
}

/** Returns the names in a folder, or none for a file or a link: what it names isn't ours. */
function namesIn(path: string): string[] {
  try {
    return lstatSync(path).isDirectory() ? readdirSync(path) : [];
  } catch {
    return [];
  }
}

/** Lets the next start finish a factory reset that has left private files. */
export function noteUnfinishedReset(folder: string, left: readonly string[]): void {
  if (left.some((name) => PRIVATE.includes(name))) writeFileSync(join(folder, NOTE), '');
}

/** Deletes what the factory reset before this start couldn't. Call it before any profile opens. */
export function finishReset(folder: string): void {
  const note = join(folder, NOTE);
  const noted = statSync(note, { throwIfNoEntry: false })?.mtimeMs;
  if (noted === undefined) return;
  // If this fails, keep the files: with the note, the next start would delete new ones.
  rmSync(note);
  if (Date.now() - noted > NOTE_EXPIRES_MS) return;
  const left = PRIVATE.filter((name) => !erase(join(folder, name)));
  if (left.length > 0) logger.warn(`factory reset: still could not remove ${left.join(', ')}`);
}
