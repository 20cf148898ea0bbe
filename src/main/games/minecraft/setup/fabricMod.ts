import semver from 'semver';
import { type Entry, fromBufferPromise, type ZipFile } from 'yauzl';
import { z } from 'zod';
import { parseText } from '#shared/json';
import type { ExclusionReason } from '#shared/minecraft/wizard';

/** What a jar says of itself and of the mods that it carries. */
export interface FabricMod {
  /** The ids by which other mods ask for it. */
  provides: string[];
  /** The ids of the mods without which the game doesn't start. */
  needs: string[];
  /** The versions of the game that it is for; none where it doesn't say. */
  minecraft: string[];
  /** A server, or a world that others join, does without it. */
  isForClients: boolean;
}

const METADATA = 'fabric.mod.json';
/** How other loaders' mods are told. */
const OF_OTHERS = ['META-INF/mods.toml', 'META-INF/neoforge.mods.toml', 'quilt.mod.json'];

const RangesSchema = z
  .union([z.string().transform((range) => [range]), z.array(z.string())])
  .catch([]);
const MetadataSchema = z.object({
  id: z.string().min(1),
  provides: z.array(z.string()).catch([]),
  depends: z.record(z.string(), RangesSchema).catch({}),
  jars: z.array(z.object({ file: z.string() })).catch([]),
  environment: z.string().catch('*'),
});

/** What every game with Fabric has. */
const GIVEN = ['minecraft', 'java', 'fabricloader', 'mixinextras'];

/** Mods carry others inside, which carry others in turn. */
const DEEPEST = 3;

/** Or why it isn't one. */
export async function readFabricMod(jar: Buffer, depth = 0): Promise<FabricMod | ExclusionReason> {
  let archive: ZipFile;
  const entries = new Map<string, Entry>();
  try {
    archive = await fromBufferPromise(jar);
    for await (const entry of archive.eachEntry()) entries.set(entry.fileName, entry);
  } catch {
    return 'read-error';
  }
  const read = async (name: string): Promise<Buffer | null> => {
    const entry = entries.get(name);
    if (!entry) return null;
    const pieces: Buffer[] = [];
    for await (const piece of await archive.openReadStreamPromise(entry)) pieces.push(piece);
    return Buffer.concat(pieces);
  };
  try {
    const text = await read(METADATA);
    if (!text) return OF_OTHERS.some((name) => entries.has(name)) ? 'other-loader' : 'no-metadata';
    // The game takes descriptions of several lines, and JSON doesn't.
    const { data } = MetadataSchema.safeParse(parseText(`${text}`.replace(/\p{Cc}/gu, ' ')));
    if (!data) return 'unparseable';
    const inside: string[] = [];
    for (const { file } of depth < DEEPEST ? data.jars : []) {
      const carried = await read(file);
      const mod = carried && (await readFabricMod(carried, depth + 1));
      if (mod && typeof mod === 'object') inside.push(...mod.provides);
    }
    return {
      provides: [data.id, ...data.provides, ...inside],
      needs: Object.keys(data.depends).filter((id) => !GIVEN.includes(id)),
      minecraft: data.depends.minecraft ?? [],
      isForClients: data.environment === 'client',
    };
  } catch {
    return 'read-error';
  }
}

/** Whether a version lies in one of the ranges, as Fabric writes them. No range means any version. */
export const suits = (ranges: readonly string[], version: string): boolean =>
  ranges.length === 0 || ranges.some((range) => satisfies(range, version));

function satisfies(range: string, version: string): boolean {
  const plain = range
    .trim()
    // Fabric takes "1.21" for that version alone, and not for all that begin so.
    .replace(/(?<![\d.])\d+\.\d+(?![\d.])/g, '$&.0')
    // ">=1.21-" takes in the previews of 1.21.
    .replace(/-(?=\s|$)/g, '-0');
  if (/^(any)?$/i.test(plain)) return true;
  const tested = semver.valid(version) ?? semver.coerce(version)?.version ?? version;
  return semver.satisfies(tested, plain, { includePrerelease: true });
}
