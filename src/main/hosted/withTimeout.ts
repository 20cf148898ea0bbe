import { CodedError } from '#shared/codedError';
import { settlesWithin } from '../service/settlesWithin';
import { unlessAborted } from '../service/unlessAborted';

const TIMEOUT_MS = 15_000;

const quitting = new AbortController();

/** Makes all requests fail that have no answer yet, and later ones too. */
export const stopWaiting = (): void => quitting.abort();

/** Rejects if a request takes too long, even if it can't be aborted. */
export async function withTimeout<T>(
  label: string,
  request: (signal: AbortSignal) => PromiseLike<T>,
  ms = TIMEOUT_MS,
): Promise<T> {
  const timeout = new AbortController();
  const work = Promise.resolve(request(timeout.signal));
  const inTime = unlessAborted(settlesWithin(work, ms), quitting.signal);
  if (await inTime.catch(() => false)) return work;
  timeout.abort();
  work.catch(() => {});
  throw new CodedError('CLOUD_SYNC_TIMEOUT', label);
}
