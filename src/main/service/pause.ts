import { unlessAborted } from './unlessAborted';

/** Waits without keeping the program from its end. */
export const pause = (ms: number, signal: AbortSignal): Promise<void> =>
  unlessAborted(new Promise<void>((resolve) => void setTimeout(resolve, ms).unref()), signal);

/** Stops the whole thread for a while. */
export function sleepSync(ms: number): void {
  Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, ms);
}
