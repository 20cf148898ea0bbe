import { parseText } from '#shared/json';
import { readUpTo } from './readUpTo';
import { timeLimit } from './timeLimit';

const TIMEOUT_MS = 15_000;
/** Far more than any answer holds. An endless one would fill the memory. */
const MAX_ANSWER_BYTES = 16 * 1024 * 1024;

export interface RequestOptions {
  /** GET, or POST with a body, unless it says otherwise. */
  method?: string;
  /** Of whoever it is for. */
  accessToken?: string;
  headers?: Record<string, string>;
  /** Sent as JSON, unless it is a file or a form. */
  body?: object;
  redirect?: RequestInit['redirect'];
  timeoutMs?: number;
  signal?: AbortSignal;
}

export interface Answer {
  ok: boolean;
  status: number;
  headers: Headers;
  text: string;
  /** Undefined when the text isn't JSON. */
  json: unknown;
}

/** Asks a service on the web. Every status is an answer; it rejects when none comes whole and in time. */
export async function request(url: string, options: RequestOptions = {}): Promise<Answer> {
  const { body, accessToken, redirect, signal, timeoutMs = TIMEOUT_MS } = options;
  const isRecord = body && !(body instanceof Blob || body instanceof FormData);
  const late = timeLimit(timeoutMs);
  const response = await fetch(url, {
    method: options.method ?? (body ? 'POST' : 'GET'),
    headers: {
      ...(isRecord && { 'content-type': 'application/json' }),
      ...(accessToken && { authorization: `Bearer ${accessToken}` }),
      ...options.headers,
    },
    body: isRecord ? JSON.stringify(body) : body,
    redirect,
    signal: signal ? AbortSignal.any([signal, late]) : late,
  });
  const bytes = await readUpTo(response.body ?? [], MAX_ANSWER_BYTES);
  if (!bytes) throw new Error(`the answer of ${new URL(url).host} has no end`);
  const { ok, status, headers } = response;
  const text = bytes.toString();
  return { ok, status, headers, text, json: parseText(text) };
}
