import { z } from 'zod';
import { paths } from '../../profile/paths';
import { SHA256 } from '../../service/sha256';
import { record } from '../../storage/record';

/** The look that a face was made from. */
const lookSchema = {
  /** The service's name for the picture. */
  portrait_hash: z.string().nullable().catch(null),
  /** Our own name for the look, from `faceSource.ts`. */
  portrait_ref: z.string().nullable().catch(null),
  /** Unix time in milliseconds. */
  checked_at: z.number().catch(0),
};
const sha256 = z.string().regex(SHA256);
const PackEntrySchema = z.object({ pack_sha256: sha256, ...lookSchema });
const CutoutEntrySchema = z.object({ sha256, ...lookSchema });
type PackEntry = z.infer<typeof PackEntrySchema>;
type CutoutEntry = z.infer<typeof CutoutEntrySchema>;

/** Reads entries one by one, and leaves out damaged ones. */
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

/** What the service has made for a companion: a pack, a cut-out figure, or neither. */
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

/** Returns the hashes of all packs and cut-out figures that belong to a companion. */
export async function facesInUse(): Promise<string[]> {
  const { characters, cutouts } = await index.read();
  return [
    ...Object.values(characters).map(({ pack_sha256 }) => pack_sha256),
    ...Object.values(cutouts).map(({ sha256 }) => sha256),
  ];
}
