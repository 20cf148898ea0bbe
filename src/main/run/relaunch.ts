import { app } from 'electron';
import { LOGIN_ARG } from './atLogin';

/** These say how this run was started; the next one is what the user asks for. */
const ONE_RUN_ARGS = ['--safe-mode', LOGIN_ARG];

let relaunches = false;

/** Starts the program again, with its window, once this run has ended. */
export function relaunch(): void {
  // The shell would start one for each call.
  if (relaunches) return;
  relaunches = true;
  app.relaunch({ args: process.argv.slice(1).filter((arg) => !ONE_RUN_ARGS.includes(arg)) });
}
