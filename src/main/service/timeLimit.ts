/**
 * Returns a signal that aborts after `ms`. A plain `AbortSignal.timeout` may never fire inside
 * `AbortSignal.any`, because Node 20 can garbage-collect it.
 */
export function timeLimit(ms: number): AbortSignal {
  const signal = AbortSignal.timeout(ms);
  // Node doesn't collect a signal that has a listener.
  signal.addEventListener('abort', () => {});
  return signal;
}
