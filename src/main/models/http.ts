import { CodedError } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { isLocalHost } from '../service/proxyRules';
import { isOutOfReach } from '../service/reach';
import { refuseWebPage } from '../service/webPage';
import { ProviderRefusal, refusalIn } from './refusal';

/** Far more than any reply needs. An endless one would fill the memory. */
const MAX_REPLY_BYTES = 32 * 1024 * 1024;
const MAX_REFUSAL_BYTES = 64 * 1024;

/** What services send so that a connection stays open while they have nothing to say. */
const SIGN_OF_LIFE = /^(:.*|event: *(ping|keepalive)|data: *\{"type": *"(ping|keepalive)".*|)$/;
/** Models may think this long before their first word. After that, the reply may be stuck. */
const MAX_QUIET_MS = 90_000;

const saysNothing = (chunk: Uint8Array): boolean =>
  Buffer.from(chunk)
    .toString('latin1')
    .split('\n')
    .every((line) => SIGN_OF_LIFE.test(line.trim()));

/** Calls `fetch` for a model service, and `rearm` while the reply goes on. Limits its size. */
export async function limitedFetch(
  url: string | URL | Request,
  init?: RequestInit,
  rearm?: () => void,
): Promise<Response> {
  const { body, ok, status, statusText, headers } = refuseWebPage(await fetch(url, init));
  let left = ok ? MAX_REPLY_BYTES : MAX_REFUSAL_BYTES;
  // A user's own computer may need many minutes to read a long prompt.
  const isLocal = isLocalHost(new URL(url instanceof Request ? url.url : url).hostname);
  let heardAt = performance.now();
  const limit = new TransformStream<Uint8Array, Uint8Array>({
    transform(chunk, controller) {
      left -= chunk.byteLength;
      if (left >= 0) controller.enqueue(chunk);
      else if (ok) controller.error(new Error('the reply has no end'));
      else controller.terminate();
      if (isLocal || !saysNothing(chunk)) heardAt = performance.now();
      if (ok && performance.now() - heardAt < MAX_QUIET_MS) rearm?.();
    },
  });
  return new Response(body?.pipeThrough(limit), { status, statusText, headers });
}

interface RequestOptions {
  headers?: Record<string, string>;
  signal: AbortSignal;
  rearm?: () => void;
}

/** Sends a request. Rejects with a `ProviderRefusal` if the service refuses it. */
export async function ask(
  kind: string,
  url: string | URL,
  { rearm, ...init }: RequestOptions & RequestInit,
): Promise<Response> {
  const response = await limitedFetch(url, init, rearm).catch((error) => {
    // Other errors quote what they object to, such as an address or a header with the key.
    if (init.signal.aborted || isOutOfReach(error)) throw error;
    throw new Error(`${kind}: no request can be made of this address and key`);
  });
  if (response.ok) return response;
  throw new ProviderRefusal(kind, response.status, await response.text().catch(() => ''));
}

export const postJson = (
  kind: string,
  url: string | URL,
  body: object,
  { headers, ...others }: RequestOptions,
): Promise<Response> =>
  ask(kind, url, {
    ...others,
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });

/** Reads the JSON object in an answer. Rejects if it reports an error. */
export async function readJson<T extends object>(kind: string, response: Response): Promise<T> {
  const reply = parseObjectText(await response.text());
  if (!reply) throw unreadable(kind);
  const refusal = refusalIn(kind, reply);
  if (refusal) throw refusal;
  return reply as T;
}

/** Replaces the parser's error, which would quote the reply. */
export const unreadable = (kind: string) =>
  new CodedError('LLM_REFUSED', `${kind} sent a reply that can't be read`);
