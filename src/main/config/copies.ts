import { readdir, readFile, rename, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { getActiveScope, profileRootFor } from '../profile/scope';
import { writeFileDurable } from '../storage/durable';
import { withoutWebSearchKey } from './webSearchKey';

export const QUARANTINE_PREFIX = 'config.corrupt-';
export const RESET_PREFIX = 'config.before-reset-';
const COPIES_KEPT = 3;

/** The path of a profile's settings, by default of the open one. */
export const configPathOf = (scope = getActiveScope()) =>
  join(profileRootFor(scope), 'config.json');

/** The copy from before the last change. */
export const backupPathOf = (target: string) => `${target}.bak`;

/** Renames the settings file, so that a new one can replace it. */
export async function moveAside(target: string, prefix = QUARANTINE_PREFIX): Promise<void> {
  const aside = stampedPath(target, prefix);
  try {
    await rename(target, aside);
  } catch (error) {
    if (codeOf(error) === 'ENOENT') return;
    await writeFileDurable(aside, withoutWebSearchKey(await readFile(target, 'utf8')));
  }
  await prune(target, prefix);
}

export async function copyBeforeReset(target: string, text: string): Promise<void> {
  await writeFileDurable(stampedPath(target, RESET_PREFIX), withoutWebSearchKey(text));
  await prune(target, RESET_PREFIX);
}

let lastStamp = 0;

/** Returns a path whose unique timestamp makes copies sort by time. */
function stampedPath(target: string, prefix: string): string {
  lastStamp = Math.max(Date.now(), lastStamp + 1);
  const stamp = new Date(lastStamp).toISOString().replace(/[:.]/g, '-');
  return join(dirname(target), `${prefix}${stamp}.json`);
}

/** Returns the paths of all copies with this prefix, newest first. */
export async function copiesOf(target: string, prefix: string): Promise<string[]> {
  const names = await readdir(dirname(target)).catch(() => []);
  return names
    .filter((name) => name.startsWith(prefix))
    .sort()
    .reverse()
    .map((name) => join(dirname(target), name));
}

async function prune(target: string, prefix: string): Promise<void> {
  const old = (await copiesOf(target, prefix)).slice(COPIES_KEPT);
  await Promise.all(old.map((path) => rm(path).catch(() => {})));
}
