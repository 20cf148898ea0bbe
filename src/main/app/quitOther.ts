import { setTimeout as sleep } from 'node:timers/promises';
import { app } from 'electron';

/** The setup starts the program with this, so that the copy that runs makes room. */
const QUIT_ARG = '--quit';
const RETRY_MS = 500;

export const isQuitRequest = (argv: readonly string[]): boolean => argv.includes(QUIT_ARG);

/** Has the running copy quit, and ends once it has. Each try for its lock asks it again. */
export async function quitOther(): Promise<void> {
  while (!app.requestSingleInstanceLock()) await sleep(RETRY_MS);
  app.exit(0);
}
