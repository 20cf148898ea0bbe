import { setTimeout as sleep } from 'node:timers/promises';
import { app } from 'electron';

/** The setup passes this argument to close the running copy. */
const QUIT_ARG = '--quit';
const RETRY_MS = 500;

export const isQuitRequest = (argv: readonly string[]): boolean => argv.includes(QUIT_ARG);

/**
 * Quits the running copy, and ends this process afterwards. Each attempt to get the lock asks it
 * again.
 */
export async function quitOther(): Promise<void> {
  while (!app.requestSingleInstanceLock()) await sleep(RETRY_MS);
  app.exit(0);
}
