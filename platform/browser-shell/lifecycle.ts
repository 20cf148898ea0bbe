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
/** Functions that start the program again after this run has ended. */
const successors: (() => void)[] = [];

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
  for (const start of successors) start();
  process.exit(code);
}

export function relaunch(options: RelaunchOptions = {}): void {
  const { args = process.argv.slice(1), execPath = process.execPath } = options;
  const run = [...process.execArgv, ...args];
  const env = ownEnvironment();
  successors.push(() => void spawn(execPath, run, { stdio: 'inherit', env }));
}

appEvents.on('no-window-left', () => {
  if (quitting) return;
  if (appEvents.listenerCount('window-all-closed') > 0) appEvents.emit('window-all-closed');
  else quit();
});
