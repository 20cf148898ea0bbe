import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import { SCOPE_UUID_RE } from '../profile/scope';
import { SESSION_KEY, sessionStore } from './sessionStore';

/** The fields that are read here of the session stored by the backend's client. */
const SessionSchema = z.object({
  access_token: z.string().min(1),
  refresh_token: z.string(),
  expires_at: z.number(),
  user: z.looseObject({
    id: z.string().regex(SCOPE_UUID_RE).toLowerCase(),
    email: z.string().optional().catch(undefined),
    email_confirmed_at: z.string().nullish().catch(undefined),
    created_at: z.string().catch(''),
  }),
});

type PersistedSession = z.infer<typeof SessionSchema>;

/** Returns the stored session, without asking the backend. */
export async function readPersistedSession(): Promise<PersistedSession | null> {
  const entry = parseObjectText((await sessionStore.getItem(SESSION_KEY)) ?? '');
  return SessionSchema.safeParse(entry?.currentSession ?? entry).data ?? null;
}
