import { existsSync } from 'node:fs';
import { win32 } from 'node:path';
import type { App, LoginItemSettings } from 'electron';
import { LOGIN_ARG } from '../run/atLogin';
import { loggerFor } from '../service/log';

export const WIN_RUN_NAME = 'KezRazodAdad';

/** "disabled" is an item that the user turned off in the system, or hasn't allowed there yet. */
export type ItemState = 'on' | 'off' | 'disabled' | 'not_found' | 'unknown';

interface Change {
  state: ItemState;
  /** A Mac's user may still have to allow it. */
  result: 'done' | 'pending' | 'failed';
}

const kezlink = loggerFor('kezlink');
export const log = (message: string) => kezlink.info(`open at login: ${message}`);

/** The system's entry that opens the program at login. */
export class LoginItem {
  /** What the item starts on Windows; on a Mac it is always the program itself. */
  readonly program: string;

  constructor(
    private readonly app: Pick<App, 'getLoginItemSettings' | 'setLoginItemSettings'>,
    readonly platform: 'win32' | 'darwin',
    execPath: string,
  ) {
    this.program = windowsLoginTarget(execPath);
  }

  read(program = this.program): ItemState {
    // The shell would cut a bare path at its first space.
    const item = { path: `"${program}"`, args: [LOGIN_ARG] };
    const query = this.platform === 'win32' ? item : undefined;
    try {
      return itemState(this.platform, this.app.getLoginItemSettings(query));
    } catch (error) {
      log(`read failed: ${(error as Error).message}`);
      return 'unknown';
    }
  }

  set(openAtLogin: boolean): void {
    const entry = { path: this.program, args: [LOGIN_ARG], name: WIN_RUN_NAME, enabled: true };
    this.app.setLoginItemSettings({ openAtLogin, ...(this.platform === 'win32' && entry) });
  }

  /** Sets the item and reads it back, since the system may refuse without a word. */
  change(on: boolean): Change {
    let threw = false;
    try {
      this.set(on);
    } catch (error) {
      threw = true;
      log(`${on ? 'register' : 'unregister'} threw: ${(error as Error).message}`);
    }
    const state = this.read();
    if (!threw && state === (on ? 'on' : 'off')) return { state, result: 'done' };
    if (!threw && on && state === 'disabled' && this.platform === 'darwin') {
      return { state, result: 'pending' };
    }
    log(`could not turn it ${on ? 'on' : 'off'}: the system says ${state}`);
    return { state, result: 'failed' };
  }
}

/** An updated program lies in "current"; the starter beside that folder outlives the updates. */
export function windowsLoginTarget(execPath: string, exists = existsSync): string {
  const folder = win32.dirname(execPath);
  if (win32.basename(folder).toLowerCase() !== 'current') return execPath;
  const starter = win32.join(win32.dirname(folder), win32.basename(execPath));
  return exists(starter) ? starter : execPath;
}

function itemState(platform: NodeJS.Platform, answer: LoginItemSettings): ItemState {
  if (platform === 'win32') {
    const item = answer.launchItems.find(
      ({ name, scope }) => name === WIN_RUN_NAME && scope === 'user',
    );
    if (!item) return 'off';
    return item.enabled ? 'on' : 'disabled';
  }
  // Before macOS 13 there is no status.
  if (!answer.status) return answer.openAtLogin ? 'on' : 'off';
  return MAC_STATES[answer.status];
}

const MAC_STATES: Record<LoginItemSettings['status'], ItemState> = {
  enabled: 'on',
  'requires-approval': 'disabled',
  'not-found': 'not_found',
  'not-registered': 'off',
};
