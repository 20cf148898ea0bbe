const MAX_PAUSE_MS = 5 * 60_000;

/**
 * Returns a `fetch` that fails at once for a while after the network did: for `pauseMs` at first, and
 * twice as long after each further failure. `isUrgent` lets a request through in between.
 */
export function patientFetch(pauseMs: number, isUrgent: () => boolean) {
  let pause = pauseMs;
  let resumesAt = 0;
  return async (url: string, options: RequestInit): Promise<Response> => {
    if (performance.now() < resumesAt && !isUrgent()) throw new Error('out of reach a moment ago');
    try {
      const response = await fetch(url, options);
      pause = pauseMs;
      return response;
    } catch (error) {
      resumesAt = performance.now() + pause;
      pause = Math.min(2 * pause, MAX_PAUSE_MS);
      throw error;
    }
  };
}
