/**
 * Aborts after that time, also as a part of `AbortSignal.any`: Node 20 may forget a plain
 * `AbortSignal.timeout` there, and the limit with it.
 */
export function timeLimit(ms: number): AbortSignal {
  const signal = AbortSignal.timeout(ms);
  // Node keeps what is listened to.
  signal.addEventListener('abort', () => {});
  return signal;
}
