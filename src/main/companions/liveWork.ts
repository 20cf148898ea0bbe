import { existsSync } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { isAccountTeardownActive } from '../profile/barrier';
import { paths } from '../profile/paths';
import { onProfileEnd } from '../service/endings';

/** What goes on about companions right now, by the folder of their memory. */
const live = new Map<string, Set<AbortController>>();
const clearing = new Set<string>();

/**
 * Runs `work` about a companion: it is aborted when she goes or has to forget, and when another
 * profile opens. From then on it must store and show nothing.
 */
export async function runForCompanion<T>(
  characterId: string,
  name: string,
  work: (run: AbortController) => Promise<T>,
): Promise<T> {
  const memoryDir = paths.memoryDir(characterId);
  const run = new AbortController();
  if (clearing.has(memoryDir) || isAccountTeardownActive()) run.abort();
  const runs = live.get(memoryDir) ?? new Set();
  live.set(memoryDir, runs.add(run));
  const leaveProfile = onProfileEnd(name, () => run.abort());
  try {
    return await work(run);
  } finally {
    leaveProfile();
    runs.delete(run);
    if (runs.size === 0 && live.get(memoryDir) === runs) live.delete(memoryDir);
  }
}

/** Ends what goes on, and whatever else begins until `clear` is done. */
export async function pauseCompanionWork<T>(
  memoryDir: string,
  clear: () => Promise<T>,
): Promise<T> {
  clearing.add(memoryDir);
  for (const run of live.get(memoryDir) ?? []) run.abort();
  try {
    return await clear();
  } finally {
    clearing.delete(memoryDir);
  }
}

/** Throws when a companion is gone by now, or just has to forget. */
export function assertCompanionExists(memoryDir: string): void {
  const character = join(memoryDir, '../../characters', `${basename(memoryDir)}.json`);
  if (clearing.has(memoryDir) || !existsSync(character)) throw new Error('Character not found.');
}

/** Makes the folder of the memory of a companion that stays. */
export async function openMemory(memoryDir: string): Promise<void> {
  assertCompanionExists(memoryDir);
  await mkdir(memoryDir, { recursive: true });
}
