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
  /** Where the program listens for it. */
  ipc: string;
  /** Proves to the program that it is the one that was started. */
  token: string;
  askToEnd: () => void;
}

/** Starts the program once more, to show a room. It keeps its user data and its logs apart. */
export function startHost({ ipc, token, askToEnd }: Launch): HostProcess {
  const userData = join(app.getPath('userData'), 'KezLinkHost');
  mkdirSync(userData, { recursive: true });
  const isTest = !app.isPackaged && Boolean(process.env.KEZ_KEZLINK_SELFTEST);
  const args = kezlinkHostArgv({ ipc, userData, test: isTest });
  if (!app.isPackaged) {
    args.unshift(...process.execArgv, app.getAppPath());
    if (process.argv.includes('--no-sandbox')) args.push('--no-sandbox');
  }
  // With this set, the shell's program would run as plain Node.
  const { ELECTRON_RUN_AS_NODE: _, ...env } = process.env;

  let greet = (_hasCome: true) => {};
  const { child, hello, exited, kill, stop } = startProcess({
    name: "the room's host",
    start: (say: (hasCome: true) => void) => {
      greet = say;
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
  if (process.platform === 'win32') void exited.then(giveDesktopBack);
  return { pid: child.pid, greet: () => greet(true), hello, exited, kill, stop };
}

/** A host that was killed has left its last picture there. */
async function giveDesktopBack(): Promise<void> {
  try {
    const { redrawDesktop } = await import('../host/windows/wallpaper');
    redrawDesktop();
  } catch (error) {
    loggerFor('kezlink').warn(`the desktop can't be drawn anew: ${(error as Error).message}`);
  }
}

/** The file goes on, unless it has grown long. */
function openOutput(path: string): number {
  const size = statSync(path, { throwIfNoEntry: false })?.size ?? 0;
  return openSync(path, size > LOG_MAX_BYTES ? 'w' : 'a');
}
