import { z } from 'zod';
import { storedImage } from './storedImage';

/** Companions that fit on the home screen. */
export const MAX_COMPANION_SLOTS = 4;
/** Creations within any 24 hours. */
export const MAX_CREATIONS_PER_DAY = 4;

/** The built-in companions, under the ids that they have in the hosted library; Juk is the guide. */
export const DEFAULT_CHARACTER_UUIDS = {
  juk: '07d3f8c3-06cd-465e-aadd-a704b22f66c9',
  zidu: 'e944cb14-d866-4412-b170-fb67889bee2f',
  vido: '12070b26-9c7e-471a-8ae2-469d97e6081d',
} as const;
/** The hosted account that they belong to. */
export const DEFAULT_CHARACTERS_OWNER = '63a32f83-d5bc-4e0c-9f0c-28b6c7182c93';

/** A public tag, which only the hosted backend gives. */
export const PUBLIC_ID_REGEX = /^[A-Z0-9]{4}$/;

/** "custom" is written by a user, "unique" cast by the app, "world" cached from another owner. */
export const CharacterKindSchema = z.enum(['unique', 'custom', 'world']);

export const PersonaSchema = z.object({
  source: z.string().min(1),
  /** What the model reads; empty until `source` has been expanded. */
  expanded: z.string().default(''),
});

export const SkinSourceSchema = z.enum(['bundled', 'upload', 'username', 'none']);

export const SkinSchema = z.object({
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

/** Whether it is one of the program's own; older builds marked their copies. */
export const isBuiltIn = (c: Pick<Character, 'is_default' | 'owner'>) =>
  c.is_default || c.owner === DEFAULT_CHARACTERS_OWNER;

const CloudAvatarSchema = z.object({
  url: z.string().startsWith('https://'),
  size_bytes: z.number().positive(),
});

/** The avatar archive that the hosted library keeps for this character. */
export function cloudAvatarOf(c: Pick<Character, 'metadata'>) {
  const { data } = CloudAvatarSchema.safeParse(c.metadata.avatar);
  return data ? { url: data.url, sizeBytes: data.size_bytes } : null;
}

/** Whether the character takes one of the home slots: the user's own do, others when invited. */
export function countsAsHomeSlot(
  c: Pick<Character, 'id' | 'is_default' | 'owner'>,
  {
    currentUserId,
    addedDefaultIds,
    addedWorldIds,
  }: {
    currentUserId: string | null;
    addedDefaultIds: ReadonlySet<string>;
    addedWorldIds: ReadonlySet<string>;
  },
): boolean {
  if (c.is_default) return addedDefaultIds.has(c.id);
  const own = !c.owner || c.owner === currentUserId;
  return own || addedWorldIds.has(c.id);
}
