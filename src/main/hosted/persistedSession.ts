import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import { paths } from '../profile/paths';
import { SCOPE_UUID_RE } from '../profile/scope';
import { readSecret } from '../storage/secrets';

/** What the hosted backend's client keeps of a sign-in, as far as it is read here. */
const SessionSchema = z.object({
  access_token: z.string().min(1),
  refresh_token: z.string(),
  expires_at: z.number(),
  user: z.object({ id: z.string().regex(SCOPE_UUID_RE).toLowerCase() }),
});

/** The account that the last run left signed in, known without asking the hosted backend. */
export async function persistedSessionUserId(): Promise<string | null> {
  // The client's own store: texts under keys that it chooses, one of them the session.
  const stored = parseObjectText(await readSecret(paths.sessionPath())) ?? {};
  for (const text of Object.values(stored)) {
    const entry = parseObjectText(String(text));
    const { data } = SessionSchema.safeParse(entry?.currentSession ?? entry);
    if (data) return data.user.id;
  }
  return null;
}
