/*
 * Turns the service's answer into an `AvatarList` that the rest of the program can rely on. Damage
 * is contained where it occurs: a bad optional field gets a default, a bad avatar is dropped, and
 * only a body without a usable frame gives `null`. At the end the default is checked against the
 * avatars that are left.
 */
import { z } from 'zod';
import { AVATAR_KINDS, type AvatarList, type LibraryAvatar } from '#shared/faces/avatarLibrary';
import { isSecureUrl } from '../../hosted/transfers';
import { SHA256 } from '../../service/sha256';

/**
 * Anything but a boolean counts as `false`, so a value like 'yes' can't make an avatar public.
 */
const flag = z.boolean().catch(false);
const text = z.string().catch('');

/**
 * An avatar is dropped for a bad `id` or `kind`, for a malformed `sha256`, or if it has neither a
 * revision nor a hash to stand in for one. A bad `url` only leaves the avatar without one.
 */
const AvatarSchema = z
  .object({
    id: z.guid(),
    kind: z.enum(AVATAR_KINDS),
    source: z.enum(['card', 'upload']).catch('upload'),
    name: z
      .string()
      .transform((name) => name.slice(0, 80))
      .optional()
      .catch(undefined),
    sha256: z.string().regex(SHA256).nullish(),
    rev: z
      .string()
      .regex(/^[0-9a-f]{16,64}$/)
      .optional()
      .catch(undefined),
    bytes: z.number().catch(0),
    mime: text,
    is_public: flag,
    is_default: flag,
    shareable: flag,
    sort_order: z.number().catch(0),
    moderation: z.enum(['pending', 'clean', 'flagged', 'needs_review']).catch('pending'),
    url: z.string().refine(isSecureUrl).optional().catch(undefined),
    expires_in: z.number().optional().catch(undefined),
    created_at: text,
  })
  .transform(
    ({ sha256, rev, ...avatar }): Partial<LibraryAvatar> => ({
      ...avatar,
      sha256: sha256 ?? undefined,
      rev: rev ?? sha256 ?? undefined,
    }),
  )
  .refine((avatar): avatar is LibraryAvatar => avatar.rev !== undefined);

const ListSchema = z.object({
  character_id: z.string(),
  is_owner: flag,
  character_public: flag,
  default_id: z.string().nullable().catch(null),
  /** Damaged avatars are left out. */
  avatars: z
    .array(z.unknown())
    .transform((avatars) =>
      avatars
        .flatMap((avatar) => AvatarSchema.safeParse(avatar).data ?? [])
        .sort((a, b) => a.sort_order - b.sort_order),
    ),
  limits: z
    .looseObject({
      max_per_character: z.number(),
      max_image_bytes: z.number().optional().catch(undefined),
      max_zip_bytes: z.number().optional().catch(undefined),
    })
    .optional()
    .catch(undefined),
});

/** Parses a library as the service sends it. Returns `null` for anything else. */
export function parseAvatarList(body: unknown): AvatarList | null {
  const { data: list } = ListSchema.safeParse(body);
  if (!list) return null;
  // The named default may be missing because its entry was damaged and dropped above. A `null` is
  // replaced in the same way.
  const isListed = list.avatars.some(({ id }) => id === list.default_id);
  return isListed ? list : { ...list, default_id: fallbackDefault(list.avatars)?.id ?? null };
}

/** Returns the avatar to show if the service names none. */
const fallbackDefault = (avatars: readonly LibraryAvatar[]): LibraryAvatar | undefined =>
  avatars.find(({ is_default }) => is_default) ??
  avatars.find(({ source }) => source === 'card') ??
  avatars.filter(({ moderation }) => moderation === 'clean').sort(byAge)[0];

/**
 * Sorts the oldest first. If a date can't be parsed, both are compared as text, so a missing one,
 * which is '' here, comes before '2026-01-31T21:00:00Z' and counts as older.
 */
function byAge({ created_at: a }: LibraryAvatar, { created_at: b }: LibraryAvatar): number {
  const difference = Date.parse(a) - Date.parse(b);
  return Number.isNaN(difference) ? Number(a > b) - Number(a < b) : difference;
}
