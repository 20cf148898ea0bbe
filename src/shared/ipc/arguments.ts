import { z } from 'zod';
import { msg } from '../i18n/message';

/** A companion's id. */
export const IdSchema = z.guid('characterId must be a UUID');

/** A companion's id, including those from before ids were UUIDs. */
export const OldIdSchema = z.string().regex(/^[A-Za-z0-9][A-Za-z0-9_-]{0,63}$/);

export const PictureSchema = z.object({
  bytesBase64: z.string().min(1),
  format: z.enum(['png', 'jpeg', 'webp']),
});

const RECORD_MAX = 1_000_000;

/** Limits records whose texts have no limits of their own. They are read at each start. */
export const withinReason = <T extends z.ZodType>(schema: T) =>
  schema.refine(
    (value) => JSON.stringify(value).length <= RECORD_MAX,
    msg('This is too long to be saved. Shorten it and try again.'),
  );

export const ProxyConfigureArgsSchema = z.object({ kind: z.enum(['local', 'cloud-proxy']) });

export const FeedbackSubmitArgsSchema = z.object({
  body: z.string().min(1).max(4000),
  email: z.string().max(320).optional(),
  /** For analytics only, as is `gameHintShown`. */
  form: z.literal('suggest_game').optional(),
  gameHintShown: z.boolean().optional(),
});
export type FeedbackSubmitArgs = z.infer<typeof FeedbackSubmitArgsSchema>;

export const ReportSubmitArgsSchema = z.object({
  reasons: z.array(z.string().min(1).max(64)).min(1).max(9),
  comment: z.string().max(2000).optional(),
  characterPublicId: z.string().max(64).optional(),
  characterName: z.string().max(120).optional(),
});
export type ReportSubmitArgs = z.infer<typeof ReportSubmitArgsSchema>;

export const DstSurvivorSetSchema = z.object({
  characterId: z.string().min(1),
  /** `null` lets the companion choose again. */
  prefab: z.string().min(1).max(32).nullable(),
});
