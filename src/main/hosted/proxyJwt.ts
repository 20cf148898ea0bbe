import { CodedError } from '#shared/codedError';
import { settlesWithin } from '../service/settlesWithin';
import { getClient } from './client';
import { readPersistedSession } from './persistedSession';

const REFRESH_THRESHOLD_MS = 5 * 60_000;
const REFRESH_TIMEOUT_MS = 5000;

/**
 * Returns the signed-in user's access token. Renews it shortly before it expires, or if the service
 * has `refused` it. Rejects with PROXY_NO_SESSION if no account is signed in.
 */
export async function getProxyJwt({ refused }: { refused?: string } = {}): Promise<string> {
  const session = await readPersistedSession();
  if (!session) throw new CodedError('PROXY_NO_SESSION');
  if (session.access_token === refused) return renew();
  const left = session.expires_at * 1000 - Date.now();
  if (left >= REFRESH_THRESHOLD_MS) return session.access_token;
  return renew().catch((error) => {
    // The old token is valid for a few more minutes, and the next call tries again.
    if (left > 0) return session.access_token;
    throw error;
  });
}

async function renew(): Promise<string> {
  const { auth } = await getClient();
  const pending = auth.refreshSession();
  if (!(await settlesWithin(pending, REFRESH_TIMEOUT_MS))) {
    throw new CodedError('PROXY_REFRESH_FAILED', 'timeout');
  }
  const { data, error } = await pending;
  if (!data.session) throw new CodedError('PROXY_REFRESH_FAILED', error?.message);
  return data.session.access_token;
}
