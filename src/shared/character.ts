import { z } from 'zod';
import { storedImage } from './storedImage';

/** A public tag, which only the hosted backend gives. */
const PUBLIC_ID_REGEX = /^[A-Z0-9]{4}$/;

/** "custom" is written by a user, "unique" cast by the app, "world" cached from another owner. */
const CharacterKindSchema = z.enum(['unique', 'custom', 'world']);

const PersonaSchema = z.object({
  source: z.string().min(1),
  /** What the model reads; empty until `source` has been expanded. */
  expanded: z.string().default(''),
});

const SkinSourceSchema = z.enum(['bundled', 'upload', 'username', 'none']);

const SkinSchema = z.object({
  source: SkinSourceSchema.default('none'),
  mojang_username: z.string().nullable().default(null),
  png_sha256: z.string().nullable().default(null),
  applied_at: z.string().nullable().default(null),
});

export const CharacterSchema = z.object({
  id: z.guid('characterId must be a UUID v4'),
  kind: CharacterKindSchema.default('custom'),
  public_id: z.string().regex(PUBLIC_ID_REGEX).nullable().default(null),
  name: z.string().min(1),
  persona: PersonaSchema,
  /** A local copy of a built-in character, as older builds made them. */
  is_default: z.boolean().default(false),
  shared: z.boolean().default(true),
  slug: z.string().nullable().default(null),
  /** Open: each key belongs to one feature, which reads it with suspicion. */
  metadata: z.record(z.string(), z.unknown()).default({}),
  created: z.string(),
  last_launched: z.string().nullable().default(null),
  last_chatted: z.string().nullable().optional(),
  playtime_ms: z.int().min(0).default(0),
  portrait_image: storedImage('portrait_image').default(null),
  skin: SkinSchema.prefault({}),
  /** The Minecraft name, where the user set one by hand. */
  username: z
    .string()
    .regex(/^[A-Za-z0-9_]{1,16}$/)
    .nullable()
    .default(null),
  owner: z.guid().nullable().optional(),
  /** The hosted row's time when this copy was last pulled. */
  cloud_updated_at: z.string().nullable().optional(),
  /** For other players; the model never sees it. */
  description: z.string().nullable().optional(),
  /** When each part was last changed, by the names in `companions/cloud/parts.ts`. */
  edited_at: z.record(z.string(), z.iso.datetime()).optional().catch(undefined),
});
export type Character = z.infer<typeof CharacterSchema>;

export const CharacterIndexSchema = z.object({
  version: z.literal(1).default(1),
  order: z.array(z.string()).default([]),
});

export const SKIN_PENDING_KEY = 'skin_pending';

/** Whether a Minecraft skin still has to be made. */
export const skinPendingOf = (c: Pick<Character, 'metadata'>) =>
  c.metadata[SKIN_PENDING_KEY] === true;

const CloudAvatarSchema = z.object({
  // The cloud of a development run has no certificate; a release refuses to load from there.
  url: z.string().regex(/^https:\/\/|^http:\/\/127\.0\.0\.1:/),
  size_bytes: z.number().positive(),
});

/** The avatar archive that the hosted library keeps for this character. */
export function cloudAvatarOf(c: Pick<Character, 'metadata'>) {
  const { data } = CloudAvatarSchema.safeParse(c.metadata.avatar);
  return data ? { url: data.url, sizeBytes: data.size_bytes } : null;
}
