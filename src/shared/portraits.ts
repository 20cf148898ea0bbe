import { z } from 'zod';
import { isBuiltIn } from './builtIns';
import type { Character } from './character';

type WithMetadata = Pick<Character, 'metadata'>;

export const MAX_PORTRAIT_REGENS = 3;
/** Above this, the oldest uploads are removed, but no generated portraits. */
export const MAX_PORTRAIT_VERSIONS = 8;

export const PORTRAIT_REGEN_LIMIT = 'PORTRAIT_REGEN_LIMIT';
export const PORTRAIT_REGEN_LIMIT_COPY = 'No regenerations left for this character.';

const PortraitVersionSchema = z.object({
  file: z.string(),
  created_at: z.string(),
  source: z.enum(['original', 'regen', 'upload']).catch('upload'),
});
export type PortraitVersion = z.infer<typeof PortraitVersionSchema>;

export const portraitVersionFile = (characterId: string, n: number) => `${characterId}-v${n}.png`;

/** Returns the number in a version's file name; `null` for any other file. */
export function portraitVersionIndex(characterId: string, file: string): number | null {
  const [, id, n] = /^(.+)-v(\d+)\.png$/i.exec(file) ?? [];
  return id?.toLowerCase() === characterId.toLowerCase() ? Number(n) : null;
}

/** Returns the versions, oldest first. */
export function portraitVersionsOf(c: WithMetadata): PortraitVersion[] {
  const versions = c.metadata.portrait_versions;
  if (!Array.isArray(versions)) return [];
  return versions.flatMap((version) => PortraitVersionSchema.safeParse(version).data ?? []);
}

/** Returns the file that is currently shown. */
export function portraitActiveOf(c: WithMetadata): string | null {
  const file = c.metadata.portrait_active;
  return typeof file === 'string' && file ? file : null;
}

export function portraitRegenCountOf(c: WithMetadata): number {
  const count = c.metadata.portrait_regen_count;
  return Number.isFinite(count) ? Math.max(0, Math.floor(count as number)) : 0;
}

/**
 * Returns the origin of a companion's picture, which decides whether another one may be generated.
 */
export function cardImageOrigin(companion: Character): 'none' | 'generated' | 'uploaded' {
  if (!companion.portrait_image) return 'none';
  if (isBuiltIn(companion) || companion.kind === 'unique') return 'generated';
  return activeVersion(companion)?.source === 'regen' ? 'generated' : 'uploaded';
}

export const activeVersion = (companion: Character): PortraitVersion | undefined =>
  portraitVersionsOf(companion).find(({ file }) => file === portraitActiveOf(companion));

/** Returns `other` with the portrait of the first record. */
export function withPortraitOf(
  { portrait_image, metadata }: Character,
  other: Character,
): Character {
  const { portrait_versions, portrait_active, portrait_regen_count } = metadata;
  const portrait = { portrait_versions, portrait_active, portrait_regen_count };
  return { ...other, portrait_image, metadata: { ...other.metadata, ...portrait } };
}

export interface PortraitState {
  /** Oldest first. */
  versions: PortraitVersion[];
  /** The current file; `null` without a portrait. */
  active: string | null;
  regenCount: number;
  regenLimit: number;
}

/** `message` is for the user. */
export type PortraitRegeneration =
  | { ok: true; state: PortraitState }
  | {
      ok: false;
      code: 'not_found' | 'not_signed_in' | 'limit' | 'network' | 'generation_failed';
      message: string;
    };
