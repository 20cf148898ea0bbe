import type { z } from 'zod';
import { isRecord, parseObjectText } from '#shared/json';
import { WorldSchema } from '../../memory/worlds';

const WORLD_HEADER_RE = /^(## World )(\d+)\b/;
/** The fingerprint of a world that appears in notes but in no registry. */
const UNREGISTERED_WORLD_FP = 'unregistered-local-world:';

type World = z.infer<typeof WorldSchema>;

/** The game worlds that a companion has visited, with the numbers that her notes use. */
interface WorldRegistry {
  version: number;
  worlds: World[];
}

/**
 * Parses a registry. Throws if it is damaged, since notes of different worlds could be mixed up.
 */
export function parseRegistry(raw: string | undefined): WorldRegistry {
  const stored = raw === undefined ? {} : parseObjectText(raw);
  if (!stored) throw new Error('worlds.json is damaged');
  const { version, worlds } = stored;
  return {
    version: typeof version === 'number' ? version : 1,
    worlds: Array.isArray(worlds)
      ? worlds.filter(isRecord).flatMap((world) => WorldSchema.safeParse(world).data ?? [])
      : [],
  };
}

/**
 * Adds the worlds of `local` to `target`. New ones get numbers above `reservedMax`. `numbers` maps
 * the old numbers of `local` to the new ones.
 */
export function mergeWorldRegistries(
  target: WorldRegistry,
  local: WorldRegistry,
  reservedMax: number,
  unregistered: readonly number[],
): { registry: WorldRegistry; numbers: Map<number, number> } {
  const worlds = [...target.worlds];
  const numbers = new Map<number, number>();
  let next = Math.max(0, reservedMax, ...worlds.map(({ num }) => num)) + 1;
  const add = (num: number, world: Omit<World, 'num'> & { fingerprint: string }) => {
    numbers.set(num, next);
    worlds.push({ ...world, num: next++ } as World);
  };
  for (const world of local.worlds) {
    const at = worlds.findIndex(({ fingerprint }) => fingerprint === world.fingerprint);
    const known = worlds[at];
    if (known) {
      numbers.set(world.num, known.num);
      worlds[at] = mergeWorlds(known, world);
    } else {
      add(world.num, world);
    }
  }
  const registered = new Set(local.worlds.map(({ num }) => num));
  for (const num of [...new Set(unregistered)].sort((a, b) => a - b)) {
    if (registered.has(num)) continue;
    const fingerprint = UNREGISTERED_WORLD_FP + num;
    const known = worlds.find((world) => world.fingerprint === fingerprint);
    if (known) numbers.set(num, known.num);
    else add(num, { fingerprint, label: `World ${next}` });
  }
  return { registry: { version: target.version, worlds }, numbers };
}

function mergeWorlds(known: World, other: World): World {
  const merged = { ...known };
  const setIfKnown = (key: string, value: unknown) => {
    if (value !== undefined) merged[key] = value;
  };
  setIfKnown('firstSeen', sortByTime(known.firstSeen, other.firstSeen)[0]);
  setIfKnown('lastSeen', sortByTime(known.lastSeen, other.lastSeen).at(-1));
  setIfKnown('label', known.label || other.label);
  return merged;
}

const sortByTime = (...stamps: unknown[]): unknown[] =>
  stamps
    .filter((stamp) => stamp !== undefined && stamp !== null)
    .sort((a, b) => ((a as number) < (b as number) ? -1 : 1));

/** Replaces the world numbers in the headers of a memory text. */
export function renumberWorldHeaders(text: string, numbers: ReadonlyMap<number, number>): string {
  return text
    .split('\n')
    .map((line) =>
      line.replace(
        WORLD_HEADER_RE,
        (_, words: string, num: string) => `${words}${numbers.get(Number(num)) ?? num}`,
      ),
    )
    .join('\n');
}
