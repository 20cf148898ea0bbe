import { spawn } from 'node:child_process';
import { closeSync, mkdirSync, openSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import { startProcess } from '../../processes/startProcess';
import { loggerFor } from '../../service/log';
import { kezlinkHostArgv } from '../host/flags';
import type { HostProcess } from './supervisor';

const HELLO_MS = 20_000;
const QUIT_GRACE_MS = 1500;
const LOG_MAX_BYTES = 1024 * 1024;

interface Launch {
  /** Where the main process listens for the host. */
  ipc: string;
  /** Proves that the host was started by this program. */
  token: string;
  askToEnd: () => void;
}

/** Starts the program a second time to show a room. The host has its own user data and logs. */
export function startHost({ ipc, token, askToEnd }: Launch): HostProcess {
  const userData = join(app.getPath('userData'), 'KezLinkHost');
  mkdirSync(userData, { recursive: true });
  const isTest = !app.isPackaged && Boolean(process.env.KEZ_KEZLINK_SELFTEST);
  const args = kezlinkHostArgv({ ipc, userData, test: isTest });
  if (!app.isPackaged) {
    args.unshift(...process.execArgv, app.getAppPath());
    if (process.argv.includes('--no-sandbox')) args.push('--no-sandbox');
  }
  // With this variable, Electron would run as plain Node.
  const { ELECTRON_RUN_AS_NODE: _, ...env } = process.env;

  let markReady = (_hasCome: true) => {};
  const { child, hello, exited, kill, stop } = startProcess({
    name: "the room's host",
    start: (onReady: (hasCome: true) => void) => {
      markReady = onReady;
      const output = openOutput(join(userData, 'stdio.log'));
      try {
        return spawn(process.execPath, args, {
          env: { ...env, KEZ_KEZLINK_TOKEN: token },
          stdio: ['ignore', output, output],
          windowsHide: true,
        });
      } finally {
        closeSync(output);
      }
    },
    ms: HELLO_MS,
    askToEnd,
    graceMs: QUIT_GRACE_MS,
    stage: 'room',
  });
  if (process.platform === 'win32') void exited.then(restoreDesktop);
  return { pid: child.pid, markReady: () => markReady(true), hello, exited, kill, stop };
}

/** Redraws the desktop, because a killed host leaves its last picture there. */
async function restoreDesktop(): Promise<void> {
  try {
    const { redrawDesktop } = await import('../host/windows/wallpaper');
    redrawDesktop();
  } catch (error) {
    loggerFor('kezlink').warn(`the desktop can't be drawn anew: ${(error as Error).message}`);
  }
}

/** Opens the log for appending, or empties it if it has grown too long. */
function openOutput(path: string): number {
  const size = statSync(path, { throwIfNoEntry: false })?.size ?? 0;
  return openSync(path, size > LOG_MAX_BYTES ? 'w' : 'a');
}
