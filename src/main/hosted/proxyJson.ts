import { hostedApiUrl } from './hosted';
import { getProxyJwt } from './proxyJwt';

const API_TIMEOUT_MS = 15_000;

export interface ProxyAnswer {
  status: number;
  /** Null when it isn't JSON. */
  body: unknown;
}

/**
 * Asks the hosted API in the name of whoever is signed in. Every status is an answer; it rejects when
 * none comes, and with PROXY_NO_SESSION for nobody.
 */
export async function proxyJson(
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE',
  route: string,
  body?: object,
  timeoutMs = API_TIMEOUT_MS,
): Promise<ProxyAnswer> {
  const authorization = `Bearer ${await getProxyJwt()}`;
  const response = await fetch(hostedApiUrl() + route, {
    method,
    headers: { authorization, ...(body && { 'content-type': 'application/json' }) },
    body: body && JSON.stringify(body),
    signal: AbortSignal.timeout(timeoutMs),
  });
  const text = await response.text();
  try {
    return { status: response.status, body: JSON.parse(text) };
  } catch {
    return { status: response.status, body: null };
  }
}
