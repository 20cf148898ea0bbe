import { existsSync } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { basename, join } from 'node:path';

/** What goes on about companions right now, by the folder of their memory. */
const live = new Map<string, Set<() => void>>();
const clearing = new Set<string>();

/**
 * `end` is called when the companion goes, or has to forget: from then on the work must store and
 * show nothing. Call the answer once the work is done.
 */
export function endsWithCompanion(memoryDir: string, end: () => void): () => void {
  if (clearing.has(memoryDir)) end();
  const endings = live.get(memoryDir) ?? new Set();
  live.set(memoryDir, endings.add(end));
  return () => {
    endings.delete(end);
    if (endings.size === 0 && live.get(memoryDir) === endings) live.delete(memoryDir);
  };
}

/** Ends what goes on, and whatever else begins until `clear` is done. */
export async function withoutCompanionWork<T>(
  memoryDir: string,
  clear: () => Promise<T>,
): Promise<T> {
  clearing.add(memoryDir);
  for (const end of live.get(memoryDir) ?? []) end();
  try {
    return await clear();
  } finally {
    clearing.delete(memoryDir);
  }
}

/** Throws when a companion is gone by now, or just has to forget. */
export function assertStays(memoryDir: string): void {
  const character = join(memoryDir, '../../characters', `${basename(memoryDir)}.json`);
  if (clearing.has(memoryDir) || !existsSync(character)) throw new Error('Character not found.');
}

/** Makes the folder of the memory of a companion that stays. */
export async function openMemory(memoryDir: string): Promise<void> {
  assertStays(memoryDir);
  await mkdir(memoryDir, { recursive: true });
}
