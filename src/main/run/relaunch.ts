import { app } from 'electron';
import { LOGIN_ARG } from './atLogin';

/** Arguments that apply only to this run, not to the one after a restart. */
const ONE_RUN_ARGS = ['--safe-mode', LOGIN_ARG];

let isRequested = false;

/** Restarts the program, with its window, once this run has ended. */
export function relaunch(): void {
  // Ask only once: the shell starts one process per call.
  if (isRequested) return;
  isRequested = true;
  app.relaunch({ args: process.argv.slice(1).filter((arg) => !ONE_RUN_ARGS.includes(arg)) });
}
