import { join } from 'node:path';
import { z } from 'zod';
import { record } from '../storage/record';

/** Only the worlds that were played last are kept. */
const MAX_WORLDS = 20;

const KeptSchema = z.record(z.string(), z.unknown());
const FileSchema = z.object({
  worlds: z.array(z.object({ fingerprint: z.string(), kept: KeptSchema })).default([]),
});

export const KEPT_WORLDS = 'kept-worlds.json';

const fileIn = (memoryDir: string) => record(() => join(memoryDir, KEPT_WORLDS), FileSchema);

/** Returns what a companion stored about a world, such as places and unfinished work. */
export async function readKept(memoryDir: string, fingerprint: string) {
  const { worlds } = await fileIn(memoryDir).read();
  return worlds.find((world) => world.fingerprint === fingerprint)?.kept;
}

/** Stores what a companion needs at her next visit to a world. The folder must exist. */
export async function writeKept(
  memoryDir: string,
  fingerprint: string,
  kept: Record<string, unknown>,
): Promise<void> {
  await fileIn(memoryDir).change(({ worlds }) => {
    const others = worlds.filter((world) => world.fingerprint !== fingerprint);
    return { worlds: [...others, { fingerprint, kept }].slice(-MAX_WORLDS) };
  });
}

/** Copies what is stored in another memory folder about worlds that this one doesn't know. */
export async function copyKept(from: string, memoryDir: string): Promise<void> {
  const { worlds: others } = await fileIn(from).read();
  await fileIn(memoryDir).change(({ worlds }) => {
    const known = new Set(worlds.map(({ fingerprint }) => fingerprint));
    const missing = others.filter(({ fingerprint }) => !known.has(fingerprint));
    return { worlds: [...missing, ...worlds].slice(-MAX_WORLDS) };
  });
}
