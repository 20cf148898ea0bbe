import { spawn } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import type { RelaunchOptions } from 'electron';
import { appEvents } from './appEvents';
import { browser, endBrowser, ownEnvironment } from './browser';
import { raise } from './events';
import { isAlive, releaseLock } from './instanceLock';
import { getPath } from './paths';
import { noteReady } from './ready';
import { BrowserWindow } from './window';

const LOOK_AT_OWNER_MS = 2000;

let ready: Promise<void> | undefined;
let quitting = false;

/** Starts the program in its arguments once its input ends, which is when this process does. */
const RELAUNCHER = `process.stdin.resume().on('end', () => {
  const [program, ...args] = process.argv.slice(1);
  const stdio = ['ignore', 'inherit', 'inherit'];
  require('node:child_process').spawn(program, args, { stdio }).unref();
})`;

/** Resolves when the program is ready, after everything that its entry file imports has run. */
export function whenReady(): Promise<void> {
  ready ??= new Promise((resolve) => {
    setImmediate(() => {
      mkdirSync(getPath('userData'), { recursive: true });
      for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, quit);
      logUncaughtErrors();
      endWithOwner();
      browser().catch((error: Error) => {
        console.error(error.message);
        process.exit(1);
      });
      noteReady();
      raise(appEvents, 'ready', {}, {});
      resolve();
    });
  });
  return ready;
}

appEvents.on('newListener', (name) => {
  if (name === 'ready') void whenReady();
});

/** Logs uncaught errors, like Electron. Node would end the process. */
function logUncaughtErrors(): void {
  for (const event of ['uncaughtException', 'unhandledRejection']) {
    process.on(event, (error) => {
      if (process.listenerCount(event) === 1) console.error(`${event} in the main process:`, error);
    });
  }
}

/** Ends the program with the test that started it. A killed test can't do that itself. */
function endWithOwner(): void {
  const owner = Number(process.env.BROWSER_SHELL_OWNER);
  if (!owner) return;
  setInterval(() => isAlive(owner) || void exit(), LOOK_AT_OWNER_MS).unref();
}

/** Closes every window and then ends the program, unless a listener prevents it. */
export function quit(): void {
  if (quitting || raise(appEvents, 'before-quit').defaultPrevented) return;
  quitting = true;
  for (const window of BrowserWindow.getAllWindows()) window.close();
  setImmediate(() => {
    quitting = BrowserWindow.getAllWindows().length === 0;
    if (quitting && !raise(appEvents, 'will-quit').defaultPrevented) void exit();
    else quitting = false;
  });
}

export async function exit(code = 0): Promise<void> {
  quitting = true;
  for (const window of BrowserWindow.getAllWindows()) window.destroy();
  // The browser must still run here, because it uses the files of its profile.
  raise(appEvents, 'quit', {}, code);
  await endBrowser();
  releaseLock();
  process.exit(code);
}

/** Starts the program again once this run has ended. Like Electron, also if it is killed. */
export function relaunch(options: RelaunchOptions = {}): void {
  const { args = process.argv.slice(1), execPath = process.execPath } = options;
  const successor = [execPath, ...process.execArgv, ...args];
  spawn(process.execPath, ['-e', RELAUNCHER, '--', ...successor], {
    stdio: ['pipe', 'inherit', 'inherit'],
    env: ownEnvironment(),
  }).unref();
}

appEvents.on('no-window-left', () => {
  if (quitting) return;
  if (appEvents.listenerCount('window-all-closed') > 0) appEvents.emit('window-all-closed');
  else quit();
});
