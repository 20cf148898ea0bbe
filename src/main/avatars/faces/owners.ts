import { z } from 'zod';
import { paths } from '../../profile/paths';
import { SHA256 } from '../../service/sha256';
import { record } from '../../storage/record';

/** Which face the hosted service last made for each companion, and of what look of theirs. */
const lookSchema = {
  /** The service's own name for the picture that it was made from. */
  portrait_hash: z.string().nullable().catch(null),
  /** Ours, as `faceSource.ts` makes it. */
  portrait_ref: z.string().nullable().catch(null),
  /** Unix time in milliseconds. */
  checked_at: z.number().catch(0),
};
const sha256 = z.string().regex(SHA256);
const PackEntrySchema = z.object({ pack_sha256: sha256, ...lookSchema });
const CutoutEntrySchema = z.object({ sha256, ...lookSchema });
type PackEntry = z.infer<typeof PackEntrySchema>;
type CutoutEntry = z.infer<typeof CutoutEntrySchema>;

/** A damaged entry costs only itself. */
const entries = <T>(schema: z.ZodType<T>) =>
  z.record(z.string(), z.unknown()).transform((all) => {
    const found = Object.entries(all).flatMap(([id, entry]) => {
      const { success, data } = schema.safeParse(entry);
      return success && /^[\w-]{1,64}$/.test(id) ? [[id, data] as const] : [];
    });
    return Object.fromEntries(found) as Record<string, T>;
  });

const IndexSchema = z.object({
  version: z.literal(1).default(1),
  characters: entries(PackEntrySchema).default({}),
  cutouts: entries(CutoutEntrySchema).default({}),
});

const index = record(paths.animaIndexPath, IndexSchema);

/** What a companion has of the service: a pack, a cut-out, or neither. */
export interface OwnFaces {
  pack?: PackEntry;
  cutout?: CutoutEntry;
}

export async function facesOf(characterId: string): Promise<OwnFaces> {
  const { characters, cutouts } = await index.read();
  return { pack: characters[characterId], cutout: cutouts[characterId] };
}

export const setFacesOf = (characterId: string, { pack, cutout }: OwnFaces) =>
  index.change(({ version, characters, cutouts }) => ({
    version,
    characters: withEntry(characters, characterId, pack),
    cutouts: withEntry(cutouts, characterId, cutout),
  }));

function withEntry<T>(entries: Record<string, T>, id: string, entry?: T): Record<string, T> {
  const { [id]: _, ...others } = entries;
  return entry ? { ...others, [id]: entry } : others;
}

/** The hashes of all packs and cut-outs that somebody has. */
export async function facesInUse(): Promise<string[]> {
  const { characters, cutouts } = await index.read();
  return [
    ...Object.values(characters).map(({ pack_sha256 }) => pack_sha256),
    ...Object.values(cutouts).map(({ sha256 }) => sha256),
  ];
}
