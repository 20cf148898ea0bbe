import { app } from 'electron';
import { LOGIN_ARG } from './atLogin';

/** These say how this run was started; the next one is what the user asks for. */
const ONE_RUN_ARGS = ['--safe-mode', LOGIN_ARG];

/** Starts the program again, with its window, once this run has ended. */
export function relaunch(): void {
  app.relaunch({ args: process.argv.slice(1).filter((arg) => !ONE_RUN_ARGS.includes(arg)) });
}
