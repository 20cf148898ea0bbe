import { Failure } from '../../body';
import type { GoOptions } from './legs';

const LOOK_MS = 1000;

/** Walks until something is in sight. Returns whether it is. */
export async function goUntil(
  isInSight: () => boolean,
  go: (options: Pick<GoOptions, 'signal'>) => Promise<void>,
  signal: AbortSignal,
): Promise<boolean> {
  const seen = new AbortController();
  const timer = setInterval(() => isInSight() && seen.abort(), LOOK_MS);
  try {
    await go({ signal: AbortSignal.any([signal, seen.signal]) });
  } catch (error) {
    signal.throwIfAborted();
    if (!seen.signal.aborted && !(error instanceof Failure)) throw error;
  } finally {
    clearInterval(timer);
  }
  return isInSight();
}
