import { CodedError } from '#shared/codedError';
import { settlesWithin } from '../service/settlesWithin';
import { getClient } from './client';
import { readPersistedSession } from './persistedSession';

const REFRESH_THRESHOLD_MS = 5 * 60_000;
const REFRESH_TIMEOUT_MS = 5000;

/**
 * The signed-in user's access token, renewed before it runs out, or when it is the one that the
 * service has `refused`. PROXY_NO_SESSION for nobody.
 */
export async function getProxyJwt({ refused }: { refused?: string } = {}): Promise<string> {
  const session = await readPersistedSession();
  if (!session) throw new CodedError('PROXY_NO_SESSION');
  if (session.access_token === refused) return renew();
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
