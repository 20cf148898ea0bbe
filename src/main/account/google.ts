import type { GoogleSignInFailure, GoogleSignInResult } from '#shared/account';
import { backendUrl } from '../hosted/hosted';
import { createReturnServer, listenOnLoopback, stopHttpServer } from '../service/browserReturn';
import { timeLimit } from '../service/timeLimit';
import { unlessAborted } from '../service/unlessAborted';
import { openExternalUrl } from '../windows/links';
import {
  type AuthFailure,
  authCall,
  isNotStored,
  isRegionBlocked,
  notStored,
  regionBlocked,
} from './authCall';

const TIMEOUT_MS = 60_000;
const PATH = '/callback';

class GoogleFailure extends Error {
  constructor(
    readonly reason: GoogleSignInFailure,
    message: string,
  ) {
    super(message);
  }
}

let running: AbortController | undefined;

/** Signs in with Google in the browser. Ends any other such sign-in. Never rejects. */
export async function signInWithGoogle(): Promise<GoogleSignInResult> {
  running?.abort();
  const attempt = new AbortController();
  running = attempt;
  try {
    if (await isRegionBlocked()) throw new GoogleFailure('region_blocked', regionBlocked.message);
    await signInInBrowser(attempt.signal);
    return { ok: true };
  } catch (error) {
    const reason = error instanceof GoogleFailure ? error.reason : 'browser_closed';
    return { ok: false, reason, message: (error as Error).message };
  } finally {
    if (running === attempt) running = undefined;
  }
}

export const cancelGoogle = (): void => running?.abort();

async function signInInBrowser(cancelled: AbortSignal): Promise<void> {
  let resolveCallback: (query: URLSearchParams) => void = () => {};
  const callback = new Promise<URLSearchParams>((resolve) => {
    resolveCallback = resolve;
  });
  const server = createReturnServer(PATH, (query) => {
    resolveCallback(query);
    return { heading: 'You can close this tab.', text: 'Returning to Kez…', closes: true };
  });
  try {
    const port = await listenOnLoopback(server).catch(failWith('port_collision'));
    const page = await authorizationPage(`http://127.0.0.1:${port}${PATH}`);
    const timeout = timeLimit(TIMEOUT_MS);
    if (!cancelled.aborted) {
      await openExternalUrl(page, new URL(backendUrl()).origin).catch(failWith('browser_closed'));
    }
    const query = await unlessAborted(callback, AbortSignal.any([cancelled, timeout])).catch(() => {
      throw cancelled.aborted
        ? new GoogleFailure('user_cancelled', 'Cancelled')
        : new GoogleFailure('timeout', 'Code expired (60s)');
    });
    const code = query.get('code');
    if (!code || query.has('error')) {
      throw new GoogleFailure('google_rejected', query.get('error') ?? 'no code in callback');
    }
    const { failure } = await authCall((auth) => auth.exchangeCodeForSession(code));
    if (failure) throw failureOf('exchange_failed', failure);
  } finally {
    void stopHttpServer(server);
  }
}

async function authorizationPage(redirectTo: string): Promise<string> {
  const { data, failure } = await authCall((auth) =>
    auth.signInWithOAuth({
      provider: 'google',
      options: { redirectTo, skipBrowserRedirect: true },
    }),
  );
  if (failure) throw failureOf('google_rejected', failure);
  if (!data.url) throw new GoogleFailure('google_rejected', 'no auth url');
  return data.url;
}

/** Uses `reason`, unless the session couldn't be stored safely. */
const failureOf = (reason: GoogleSignInFailure, failure: AuthFailure): GoogleFailure =>
  isNotStored(failure)
    ? new GoogleFailure('keychain_unavailable', notStored.message)
    : new GoogleFailure(reason, failure.message);

const failWith = (reason: GoogleSignInFailure) => (error: Error) => {
  throw new GoogleFailure(reason, error.message);
};
