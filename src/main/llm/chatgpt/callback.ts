import { timingSafeEqual } from 'node:crypto';
import { createReturnServer, listenOnLoopback, stopHttpServer } from '../../service/browserReturn';
import { unlessAborted } from '../../service/unlessAborted';

const CALLBACK_PATH = '/auth/callback';
const PREFERRED_PORT = 1455;

interface CallbackListener {
  redirectUri: string;
  /** Resolves to the query that the browser returns with. Rejects if `signal` aborts first. */
  wait(signal: AbortSignal): Promise<URLSearchParams>;
  /** Finishes the answers to requests that have arrived, and accepts no others. */
  close(): void;
}

/** Starts a local server to which the browser returns from the sign-in with this `state`. */
export async function startCallbackListener(state: string): Promise<CallbackListener> {
  let resolveCallback: (callback: URLSearchParams) => void = () => {};
  const callback = new Promise<URLSearchParams>((resolve) => {
    resolveCallback = resolve;
  });
  let isTaken = false;

  const server = createReturnServer(CALLBACK_PATH, (query) => {
    if (!isSame(query.get('state') ?? '', state)) {
      const text = 'Return to Kez and use the newest sign-in window.';
      return { status: 400, heading: 'This sign-in link is out of date.', text, closes: true };
    }
    const heading = 'You can close this tab.';
    if (isTaken) return { heading, text: 'Kez already has this sign-in.', closes: true };
    isTaken = true;
    resolveCallback(query);
    return query.has('error')
      ? {
          heading: 'Sign-in cancelled.',
          text: 'You can close this tab and return to Kez.',
          closes: true,
        }
      : { heading, text: 'Returning to Kez.', closes: true };
  });
  const port = await listenOnLoopback(server, PREFERRED_PORT).catch(() => listenOnLoopback(server));
  return {
    redirectUri: `http://127.0.0.1:${port}${CALLBACK_PATH}`,
    wait: (signal) => unlessAborted(callback, signal),
    close: () => void stopHttpServer(server),
  };
}

function isSame(given: string, expected: string): boolean {
  const [a, b] = [Buffer.from(given), Buffer.from(expected)];
  return a.length === b.length && timingSafeEqual(a, b);
}
