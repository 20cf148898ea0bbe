import { request } from '../service/request';
import { hostedApiUrl } from './hosted';
import { getProxyJwt } from './proxyJwt';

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
  timeoutMs?: number,
): Promise<ProxyAnswer> {
  const accessToken = await getProxyJwt();
  const options = { method, accessToken, body, timeoutMs };
  const { status, json = null } = await request(hostedApiUrl() + route, options);
  return { status, body: json };
}
