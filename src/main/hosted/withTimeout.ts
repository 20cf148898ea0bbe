import { CodedError } from '#shared/codedError';
import { settlesWithin } from '../service/settlesWithin';

const TIMEOUT_MS = 15_000;

/** Rejects if a request takes too long, even if it can't be aborted. */
export async function withTimeout<T>(
  label: string,
  request: (signal: AbortSignal) => PromiseLike<T>,
  ms = TIMEOUT_MS,
): Promise<T> {
  const timeout = new AbortController();
  const work = Promise.resolve(request(timeout.signal));
  if (await settlesWithin(work, ms)) return work;
  timeout.abort();
  work.catch(() => {});
  throw new CodedError('CLOUD_SYNC_TIMEOUT', label);
}
