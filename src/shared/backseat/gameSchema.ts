import { z } from 'zod';

export const BackseatGameIdSchema = z.string().regex(/^[a-z0-9_-]{1,40}$/);

export const BackseatGameSelectionSchema = z.object({
  gameId: BackseatGameIdSchema,
  universeId: z.int().positive().optional(),
});
