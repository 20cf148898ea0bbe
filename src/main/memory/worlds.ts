import { dirname, join } from 'node:path';
import { z } from 'zod';
import { readIfThere } from '../storage/files';
import { record } from '../storage/record';

const WORLD_HEADER = /^## World (\d+)\b/gm;

export const WorldSchema = z.looseObject({ num: z.number(), fingerprint: z.string() });

const RegistrySchema = z.object({
  version: z.number().default(1),
  worlds: z.array(WorldSchema).default([]),
});

/** The numbers of the worlds that a memory text has sections for. */
export const worldNumbersIn = (text: string): number[] =>
  [...text.matchAll(WORLD_HEADER)].map(([, number]) => Number(number));

interface World {
  /** Identifies the world. */
  fingerprint: string;
  label?: string | undefined;
}

/** Returns the number that a companion's notes use for a world. A new world gets the next one. */
export async function numberOfWorld(
  notesPath: string,
  { fingerprint, label }: World,
  now = Date.now(),
): Promise<number> {
  const usedNumbers = worldNumbersIn((await readIfThere(notesPath)) ?? '');
  const path = () => join(dirname(notesPath), 'worlds.json');
  let num = 0;
  await record(path, RegistrySchema, { precious: true }).change(({ worlds, ...rest }) => {
    const known = worlds.find((world) => world.fingerprint === fingerprint);
    num = known?.num ?? Math.max(0, ...usedNumbers, ...worlds.map((world) => world.num)) + 1;
    const others = worlds.filter((world) => world !== known);
    const world = { firstSeen: now, ...known, num, fingerprint, ...(label && { label }) };
    return { ...rest, worlds: [...others, { ...world, lastSeen: now }] };
  });
  return num;
}
