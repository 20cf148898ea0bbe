import { unlessAborted } from './unlessAborted';

/** Waits, but doesn't keep the process alive. */
export function pause(ms: number, signal?: AbortSignal): Promise<void> {
  const wait = new Promise<void>((resolve) => void setTimeout(resolve, ms).unref());
  return signal ? unlessAborted(wait, signal) : wait;
}

/** Blocks the thread. */
export function sleepSync(ms: number): void {
  Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, ms);
}
