import { parseText } from '#shared/json';

const TIMEOUT_MS = 15_000;

interface Options {
  /** Of whoever it is for. */
  accessToken?: string;
  headers?: Record<string, string>;
  body?: object;
  timeoutMs?: number;
}

interface Answer {
  ok: boolean;
  /** Zero when nobody answered. */
  status: number;
  /** Why not; else the status in words. */
  statusText: string;
  /** Undefined when the answer isn't JSON. */
  json?: unknown;
  headers?: Headers;
}

/** Sends a record to a hosted service. Never rejects. */
export async function postJson(
  url: string,
  { accessToken, headers, body, timeoutMs = TIMEOUT_MS }: Options = {},
): Promise<Answer> {
  const signal = AbortSignal.timeout(timeoutMs);
  try {
    const response = await fetch(url, {
      method: 'POST',
      headers: {
        accept: 'application/json',
        'content-type': 'application/json',
        ...(accessToken && { authorization: `Bearer ${accessToken}` }),
        ...headers,
      },
      body: body && JSON.stringify(body),
      signal,
    });
    const text = await response.text();
    const { ok, status, statusText } = response;
    return { ok, status, statusText, json: parseText(text), headers: response.headers };
  } catch (error) {
    const statusText = signal.aborted ? 'timeout' : (error as Error).message || 'network';
    return { ok: false, status: 0, statusText };
  }
}
