import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import { SCOPE_UUID_RE } from '../profile/scope';
import { SESSION_KEY, sessionStore } from './sessionStore';

/** What the hosted backend's client keeps of a sign-in, as far as it is read here. */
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

/** The sign-in that the last run left, known without asking the hosted backend. */
export async function readPersistedSession(): Promise<PersistedSession | null> {
  const entry = parseObjectText((await sessionStore.getItem(SESSION_KEY)) ?? '');
  return SessionSchema.safeParse(entry?.currentSession ?? entry).data ?? null;
}
