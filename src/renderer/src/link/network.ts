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

/** Retries after a failure when the network may be back, and every `everyMs` if given. */
export function useRetry(hasFailed: boolean, retry: () => unknown, everyMs?: number): void {
  const again = useEffectEvent(() => void retry());
  useEffect(() => {
    if (!hasFailed) return;
    const stop = onNetwork(() => again());
    const timer = everyMs && setInterval(() => again(), everyMs);
    return () => {
      stop();
      clearInterval(timer);
    };
  }, [hasFailed, everyMs]);
}
