import { CodedError } from '#shared/codedError';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { getClient } from './client';
import { readPersistedSession } from './persistedSession';

const REFRESH_THRESHOLD_MS = 5 * 60_000;
const REFRESH_TIMEOUT_MS = 5000;
const ROTATION_INTERVAL_MS = 30 * 60_000;

/** The signed-in user's access token, renewed before it runs out. PROXY_NO_SESSION for nobody. */
export async function getProxyJwt(): Promise<string> {
  const session = await readPersistedSession();
  if (!session) throw new CodedError('PROXY_NO_SESSION');
  const left = session.expires_at * 1000 - Date.now();
  if (left >= REFRESH_THRESHOLD_MS) return session.access_token;
  return renew().catch((error) => {
    // It holds for a few minutes more, and the next caller may have more luck.
    if (left > 0) return session.access_token;
    throw error;
  });
}

async function renew(): Promise<string> {
  const { auth } = await getClient();
  const asked = auth.refreshSession();
  if (!(await settlesWithin(asked, REFRESH_TIMEOUT_MS))) {
    throw new CodedError('PROXY_REFRESH_FAILED', 'timeout');
  }
  const { data, error } = await asked;
  if (!data.session) throw new CodedError('PROXY_REFRESH_FAILED', error?.message);
  return data.session.access_token;
}

/** Keeps another process supplied with the token, until the answer is called. */
export function setupJwtRotation(target: { postMessage(message: object): void }): () => void {
  let stopped = false;
  const hand = async () => {
    try {
      const jwt = await getProxyJwt();
      if (!stopped) target.postMessage({ kind: 'cloud-jwt-update', jwt });
    } catch (error) {
      logger.warn(`proxyJwtFetcher rotation_failed: ${(error as Error).message}`);
    }
  };
  void hand();
  const timer = setInterval(hand, ROTATION_INTERVAL_MS);
  return () => {
    stopped = true;
    clearInterval(timer);
  };
}
