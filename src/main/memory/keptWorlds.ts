import { join } from 'node:path';
import { z } from 'zod';
import { record } from '../storage/record';

/** Only the worlds that were played last are kept. */
const MAX_WORLDS = 20;

const KeptSchema = z.record(z.string(), z.unknown());
const FileSchema = z.object({
  worlds: z.array(z.object({ fingerprint: z.string(), kept: KeptSchema })).default([]),
});

const fileIn = (memoryDir: string) => record(() => join(memoryDir, 'kept-worlds.json'), FileSchema);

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
