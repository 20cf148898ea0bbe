import { isRecord } from '#shared/json';
import { backendUrl } from './hosted';

const TIMEOUT_MS = 15_000;

interface Options {
  /** The access token of whoever it is for. */
  jwt?: string;
  headers?: Record<string, string>;
  body?: object;
  timeoutMs?: number;
}

interface Answer {
  ok: boolean;
  /** Zero when nobody answered. */
  status: number;
  /** Why it failed; empty when it didn't. */
  message: string;
  json?: Record<string, unknown>;
  retryAfter?: string | null;
}

/** Calls a function that runs at the hosted backend. Never rejects. */
export async function callServerFunction(
  name: string,
  { jwt, headers, body, timeoutMs = TIMEOUT_MS }: Options = {},
): Promise<Answer> {
  const signal = AbortSignal.timeout(timeoutMs);
  try {
    const response = await fetch(`${backendUrl()}/functions/v1/${name}`, {
      method: 'POST',
      headers: {
        'content-type': 'application/json',
        ...(jwt && { authorization: `Bearer ${jwt}` }),
        ...headers,
      },
      body: body && JSON.stringify(body),
      signal,
    });
    const { ok, status, statusText } = response;
    const parsed: unknown = await response.json().catch(() => undefined);
    const json = isRecord(parsed) ? parsed : undefined;
    const told = typeof json?.error === 'string' ? json.error : '';
    const message = ok ? '' : told || statusText || `HTTP ${status}`;
    return { ok, status, message, json, retryAfter: response.headers.get('retry-after') };
  } catch (error) {
    const message = signal.aborted ? 'timeout' : (error as Error).message || 'network';
    return { ok: false, status: 0, message };
  }
}
