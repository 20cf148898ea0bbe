import { codeOf } from '#shared/codedError';
import { type ProxyAnswer, proxyJson } from '../../hosted/proxyJson';
import { assertScopedTurn, scopedTurnCurrent } from '../../profile/barrier';
import { loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';

/** The service checks a model before it accepts it. */
const COMMIT_TIMEOUT_MS = 95_000;

/** Error codes of the service that the page knows. Other errors get a code by their status. */
const REFUSALS: ReadonlySet<unknown> = new Set([
  'too_big',
  'too_many',
  'quota',
  'last_public',
  'not_shareable',
  'card_avatar',
  'hash_mismatch',
  'bad_content',
  'bad_kind',
  'upload_required',
  'staging_quota',
  'card_changed',
  'no_card',
  'card_conflict',
  'busy',
]);

/** Why the library refused something. The page has a text for each code. */
export class LibraryError extends Error {
  constructor(readonly code: string) {
    super(code);
  }
}

/** Calls the hosted library. Rejects if the account changes during the call. */
export async function ask(
  method: 'GET' | 'POST' | 'PATCH' | 'DELETE',
  route: string,
  body?: object,
): Promise<ProxyAnswer> {
  assertScopedTurn();
  const timeout = route.endsWith('/commit') ? COMMIT_TIMEOUT_MS : undefined;
  try {
    return await proxyJson(method, `/avatars/v1/${route}`, body, timeout);
  } catch (error) {
    throw codeOf(error) === 'PROXY_NO_SESSION' ? new LibraryError('signed_out') : error;
  } finally {
    assertScopedTurn();
  }
}

/** Calls the hosted library, and rejects with its refusal unless the status is 200. */
export async function change(...request: Parameters<typeof ask>): Promise<unknown> {
  const answer = await ask(...request);
  if (answer.status !== 200) throw refusal(answer);
  return answer.body;
}

const BY_STATUS: Partial<Record<number, string>> = {
  401: 'signed_out',
  403: 'forbidden',
  404: 'not_found',
  429: 'rate_limited',
};

export function refusal({ status, body }: ProxyAnswer): LibraryError {
  const error = (body as { error?: unknown } | null)?.error;
  if (error === 'missing_upload') return new LibraryError('upload_required');
  if (REFUSALS.has(error)) return new LibraryError(error as string);
  return new LibraryError(BY_STATUS[status] ?? (status >= 500 ? 'server' : 'bad_content'));
}

type Operation = 'sync' | 'list' | 'download' | 'upload' | 'flags' | 'delete';

const logger = loggerFor('avatars');

/** Errors that are expected, or say nothing about the service. */
const EXPECTED = new Set(['signed_out', 'offline', 'last_public']);

/** Returns the page's code for a failure, and reports unexpected ones to analytics and the log. */
export function codeOfFailure(operation: Operation, error: unknown): string {
  const code = error instanceof LibraryError ? error.code : 'network';
  if (!EXPECTED.has(code) && scopedTurnCurrent()) {
    capture('avatar_library_failed', { op: operation, reason: code });
    logger.warn(`${operation} failed (${code})`);
  }
  return code;
}
