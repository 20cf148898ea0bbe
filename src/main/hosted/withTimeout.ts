import { CodedError } from '#shared/codedError';
import { settlesWithin } from '../service/settlesWithin';

const TIMEOUT_MS = 15_000;

/** Gives up on a request to the hosted backend that takes too long, even one that can't be aborted. */
export async function withTimeout<T>(
  label: string,
  request: (signal: AbortSignal) => PromiseLike<T>,
  ms = TIMEOUT_MS,
): Promise<T> {
  const late = new AbortController();
  const work = Promise.resolve(request(late.signal));
  if (await settlesWithin(work, ms)) return work;
  late.abort();
  work.catch(() => {});
  throw new CodedError('CLOUD_SYNC_TIMEOUT', label);
}
