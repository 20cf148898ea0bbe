import { z } from 'zod';
import { BackseatGameSelectionSchema } from './backseat/gameSchema';

export const PermissionKindSchema = z.enum(['mic', 'screen']);
export type PermissionKind = z.infer<typeof PermissionKindSchema>;
export type PermissionStatus = 'granted' | 'denied' | 'restricted' | 'not-determined' | 'unknown';

const INVALID = 'Invalid resume flag';

const characterId = z.string(INVALID).regex(/^[\w-]{1,128}$/, INVALID);

/** Ignores an invalid world, so that sharing still works. */
const GameSchema = BackseatGameSelectionSchema.extend({
  universeId: z.int().positive().optional().catch(undefined),
});

export const ShareScreenResumeSchema = z.object(
  {
    kind: z.literal('share-screen', INVALID),
    characterId,
    game: GameSchema.optional().catch(undefined),
  },
  INVALID,
);
export type ShareScreenResume = z.infer<typeof ShareScreenResumeSchema>;

/** What the user was doing when the system required a restart. */
export const PermissionResumeSchema = z.discriminatedUnion(
  'kind',
  [ShareScreenResumeSchema, z.object({ kind: z.literal('call'), characterId })],
  INVALID,
);
export type PermissionResume = z.infer<typeof PermissionResumeSchema>;
