import { request } from '../service/request';
import { hostedApiUrl } from './hosted';
import { getProxyJwt } from './proxyJwt';

export interface ProxyAnswer {
  status: number;
  /** `null` if the answer isn't JSON. */
  body: unknown;
}

/**
 * Sends a request to the hosted API for the signed-in user. Resolves for every HTTP status. Rejects
 * if no answer comes, and with PROXY_NO_SESSION if no account is signed in.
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
