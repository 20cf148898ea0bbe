import type { SupabaseClient, SupabaseClientOptions } from '@supabase/supabase-js';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { errorName, logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { timeLimit } from '../service/timeLimit';
import { backendKey, backendUrl } from './hosted';
import { readPersistedSession } from './persistedSession';
import { noteServiceTime } from './serviceClock';
import { SESSION_KEY, sessionStore } from './sessionStore';

const AUTH_REQUEST_TIMEOUT_MS = 15_000;
const RENEWAL_PATIENCE_MS = 5000;

let client: Promise<SupabaseClient> | undefined;

/** The client of the hosted backend, which keeps who is signed in. */
export function getClient(): Promise<SupabaseClient> {
  client ??= createClient({
    auth: {
      storage: { ...sessionStore, getItem: getPlausible },
      storageKey: SESSION_KEY,
      flowType: 'pkce',
      detectSessionInUrl: false,
      persistSession: true,
      // That of an old token would hold up everything else. `account/following.ts` starts it.
      autoRefreshToken: false,
    },
  }).catch((error) => {
    // The next caller may have more luck.
    client = undefined;
    throw error;
  });
  return client;
}

/** A client that stays with one access token, whoever signs in or out meanwhile. */
export const getAuthedClient = (accessToken: string): Promise<SupabaseClient> =>
  createClient({ accessToken: async () => accessToken });

async function createClient(options: SupabaseClientOptions<'public'>): Promise<SupabaseClient> {
  // Loaded when it is first wanted: no window waits for it.
  const supabase = await import('@supabase/supabase-js');
  return supabase.createClient(backendUrl(), backendKey(), {
    ...options,
    global: { fetch: ask },
    // Rows are never listened to, and the client only starts with something that could.
    realtime: { transport: class {} as never },
  });
}

/** Ends what the client keeps running. The next caller gets a new one. */
export async function closeClient(): Promise<void> {
  const closing = client;
  client = undefined;
  await (await closing)?.auth.dispose();
}

const TOO_MANY_REQUESTS = 429;
const CLOCK_TOLERANCE_S = 60;

const ask: typeof fetch = async (...request) => {
  const askedAt = Date.now();
  const answer = await askAuth(...request);
  noteServiceTime(answer, askedAt);
  return answer;
};

/** Waits 15 seconds at most for the auth service; rows and files may take their time. */
const askAuth: typeof fetch = async (input, init) => {
  const url = input instanceof Request ? input.url : String(input);
  if (!url.includes('/auth/v1/')) return fetch(input, init);
  const late = timeLimit(AUTH_REQUEST_TIMEOUT_MS);
  const signal = init?.signal ? AbortSignal.any([late, init.signal]) : late;
  try {
    const answer = await fetch(input, { ...init, signal });
    const isRenewal = url.includes('grant_type=refresh_token');
    // The client would take it for a refusal, and forget a session whose token has run out.
    const isBusy = isRenewal && answer.status === TOO_MANY_REQUESTS;
    return isBusy ? new Response(null, { status: 503 }) : await byOwnClock(answer);
  } catch (cause) {
    const why = codeOf((cause as Error).cause) ?? errorName(cause);
    const error = new Error(
      late.aborted
        ? `auth request timed out after ${AUTH_REQUEST_TIMEOUT_MS}ms`
        : `auth request failed (${why})`,
    );
    // The client prints it each time that it tries again.
    error.stack = error.message;
    throw error;
  }
};

/**
 * A session tells when it ends by the service's clock, and how long it lasts. With the latter alone the
 * client goes by this computer's clock: one that is days ahead would find every token too old.
 */
async function byOwnClock(answer: Response): Promise<Response> {
  if (answer.status !== 200) return answer;
  const text = await answer.text();
  const { expires_at, ...session } = parseObjectText(text) ?? {};
  return new Response(expires_at && session.expires_in ? JSON.stringify(session) : text);
}

/** Whose clock was ahead and then set right would trust an old token for days: it's renewed instead. */
async function getPlausible(key: string): Promise<string | null> {
  const text = await sessionStore.getItem(key).catch((error: Error) => {
    // The client would leave a rejection unhandled. The file keeps its session.
    logger.warn(`the stored session can't be read: ${error.message}`);
    return null;
  });
  const session = parseObjectText(text ?? '');
  const left = Number(session?.expires_at) - Date.now() / 1000;
  return left > Number(session?.expires_in) + CLOCK_TOLERANCE_S
    ? JSON.stringify({ ...session, expires_at: 1 })
    : text;
}

export interface HostedSession {
  accessToken: string;
  userId: string;
}

/** Who is signed in, with a token that still holds, if it could be renewed; null for nobody. */
export async function currentSession(): Promise<HostedSession | null> {
  const { auth } = await getClient();
  const asked = auth.getSession();
  // Out of reach, the service can't renew the token, and the client goes on trying for half a minute.
  const answer = (await settlesWithin(asked, RENEWAL_PATIENCE_MS)) ? await asked : undefined;
  // Whoever uses the old one finds out by themselves.
  const session = !answer || answer.error ? await readPersistedSession() : answer.data.session;
  return session && { accessToken: session.access_token, userId: session.user.id.toLowerCase() };
}

/** Forgets on this device who is signed in. Never rejects. */
export async function dropSessionLocally(): Promise<void> {
  const { auth } = await getClient();
  await clearPersistedSession();
  const { error } = await auth.signOut({ scope: 'local' }).catch((error: Error) => ({ error }));
  if (!error) return;
  logger.warn('local sign-out failed; clearing the stored session again');
  await clearPersistedSession();
}

async function clearPersistedSession(): Promise<void> {
  try {
    for (const key of ['', '-code-verifier', '-user']) {
      await sessionStore.removeItem(SESSION_KEY + key);
    }
  } catch (error) {
    logger.warn(`clearing the stored session failed: ${(error as Error).message}`);
  }
}
