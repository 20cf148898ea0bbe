import { unlessAborted } from './unlessAborted';

/** Waits without keeping the program from its end. */
export const pause = (ms: number, signal: AbortSignal): Promise<void> =>
  unlessAborted(new Promise<void>((resolve) => void setTimeout(resolve, ms).unref()), signal);
