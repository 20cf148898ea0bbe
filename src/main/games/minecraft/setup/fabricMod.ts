import semver from 'semver';
import { type Entry, fromBufferPromise, type ZipFile } from 'yauzl';
import { z } from 'zod';
import { parseText } from '#shared/json';
import type { ExclusionReason } from '#shared/minecraft/wizard';

/** The metadata of a mod, including the mods inside its jar. */
export interface FabricMod {
  /** The ids under which other mods require it. */
  provides: string[];
  /** The ids of the mods that it requires. */
  needs: string[];
  /** The supported versions of the game. Empty if the mod names none. */
  minecraft: string[];
  /** Whether the mod only runs on clients: other players don't need it. */
  isForClients: boolean;
}

const METADATA = 'fabric.mod.json';
/** The metadata files of other loaders' mods. */
const FOREIGN = ['META-INF/mods.toml', 'META-INF/neoforge.mods.toml', 'quilt.mod.json'];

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

/** Requirements that every game with Fabric meets. */
const ALWAYS_PROVIDED = ['minecraft', 'java', 'fabricloader', 'mixinextras'];

/** How deep to read mods that are packed inside other mods. */
const MAX_DEPTH = 3;

/** Reads a mod's metadata. Returns the reason if it isn't a usable Fabric mod. */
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
    if (!text) return FOREIGN.some((name) => entries.has(name)) ? 'other-loader' : 'no-metadata';
    // Fabric accepts line breaks in texts, but JSON doesn't.
    const { data } = MetadataSchema.safeParse(parseText(`${text}`.replace(/\p{Cc}/gu, ' ')));
    if (!data) return 'unparseable';
    const nestedIds: string[] = [];
    for (const { file } of depth < MAX_DEPTH ? data.jars : []) {
      const nestedJar = await read(file);
      const mod = nestedJar && (await readFabricMod(nestedJar, depth + 1));
      if (mod && typeof mod === 'object') nestedIds.push(...mod.provides);
    }
    return {
      provides: [data.id, ...data.provides, ...nestedIds],
      needs: Object.keys(data.depends).filter((id) => !ALWAYS_PROVIDED.includes(id)),
      minecraft: data.depends.minecraft ?? [],
      isForClients: data.environment === 'client',
    };
  } catch {
    return 'read-error';
  }
}

/** Whether a version is in one of Fabric's ranges. Without ranges, any version is. */
export const suits = (ranges: readonly string[], version: string): boolean =>
  ranges.length === 0 || ranges.some((range) => satisfies(range, version));

function satisfies(range: string, version: string): boolean {
  const normalized = range
    .trim()
    // For Fabric, "1.21" means only 1.21.0.
    .replace(/(?<![\d.])\d+\.\d+(?![\d.])/g, '$&.0')
    // ">=1.21-" includes the pre-releases of 1.21.
    .replace(/-(?=\s|$)/g, '-0');
  if (/^(any)?$/i.test(normalized)) return true;
  const tested = semver.valid(version) ?? semver.coerce(version)?.version ?? version;
  return semver.satisfies(tested, normalized, { includePrerelease: true });
}
