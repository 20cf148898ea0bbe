import { useEffect, useEffectEvent } from 'react';

/**
 * Calls `listener` when the network may be back. That includes returning to the window: the user
 * may have signed in to a hotel's network, which the system considers online all along. Returns a
 * function that unsubscribes.
 */
export function onNetwork(listener: () => void): () => void {
  const ending = new AbortController();
  for (const event of ['online', 'focus']) {
    window.addEventListener(event, listener, ending);
  }
  return () => ending.abort();
}

const LONGEST_PAUSE_MS = 30 * 60_000;

/**
 * Retries after a failure when the network may be back. If `firstMs` is given, also after this time,
 * and then after ever longer pauses.
 */
export function useRetry(hasFailed: boolean, retry: () => unknown, firstMs?: number): void {
  const again = useEffectEvent(() => void retry());
  useEffect(() => {
    if (!hasFailed) return;
    const stop = onNetwork(() => again());
    let timer: ReturnType<typeof setTimeout> | undefined;
    const retryAfter = (ms: number) => {
      timer = setTimeout(() => {
        again();
        retryAfter(Math.min(ms * 2, LONGEST_PAUSE_MS));
      }, ms);
    };
    if (firstMs) retryAfter(firstMs);
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [hasFailed, firstMs]);
}
