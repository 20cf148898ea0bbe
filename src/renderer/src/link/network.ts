import { useEffect, useEffectEvent } from 'react';

/**
 * Hears when the network may be back. Whoever returns to the window may have been at the sign-in page
 * of a hotel's network, which the system takes for a connection all along.
 */
export function onNetwork(listener: () => void): () => void {
  const ending = new AbortController();
  for (const event of ['online', 'focus']) {
    window.addEventListener(event, listener, ending);
  }
  return () => ending.abort();
}

/**
 * Tries what has failed once more when the network may be back, and every so often if `everyMs` is
 * given.
 */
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
