import { existsSync } from 'node:fs';
import { win32 } from 'node:path';
import type { App, LoginItemSettings } from 'electron';
import { LOGIN_ARG } from '../run/atLogin';
import { loggerFor } from '../service/log';

export const WIN_RUN_NAME = 'KezRazodAdad';

/** "disabled" is an item that the user turned off in the system, or hasn't allowed there yet. */
export type ItemState = 'on' | 'off' | 'disabled' | 'not_found' | 'unknown';

/** Why an item isn't as it was set; with "requires_approval", a Mac's user may still allow it. */
export type ItemFailure =
  | 'register_threw'
  | 'unregister_threw'
  | 'read_threw'
  | 'requires_approval'
  | 'not_found'
  | 'readback_mismatch';

interface Reading {
  state: ItemState;
  /** How many items the system lists for the program. */
  items: number;
}

const kezlink = loggerFor('kezlink');
export const log = (message: string) => kezlink.info(`open at login: ${message}`);

/** The system's entry that opens the program at login. */
export class LoginItem {
  /** What the item starts on Windows; on a Mac it is always the program itself. */
  readonly program: string;
  private readonly programKind: 'exe' | 'velopack_current' | 'velopack_stub';

  constructor(
    private readonly app: Pick<App, 'getLoginItemSettings' | 'setLoginItemSettings'>,
    readonly platform: 'win32' | 'darwin',
    execPath: string,
  ) {
    this.program = windowsLoginTarget(execPath);
    if (this.program !== execPath) this.programKind = 'velopack_stub';
    else this.programKind = isUpdated(execPath) ? 'velopack_current' : 'exe';
  }

  /** What analytics may know of it. */
  get props() {
    const { platform, programKind } = this;
    return { platform, ...(platform === 'win32' && { target_kind: programKind }) };
  }

  read(program = this.program): Reading {
    // The shell would cut a bare path at its first space.
    const item = { path: `"${program}"`, args: [LOGIN_ARG] };
    const query = this.platform === 'win32' ? item : undefined;
    try {
      const answer = this.app.getLoginItemSettings(query);
      // A Mac lists none.
      const { length = 0 } = answer.launchItems ?? [];
      return { state: itemState(this.platform, answer), items: length };
    } catch (error) {
      log(`read failed: ${(error as Error).message}`);
      return { state: 'unknown', items: 0 };
    }
  }

  set(openAtLogin: boolean): void {
    const entry = { path: this.program, args: [LOGIN_ARG], name: WIN_RUN_NAME, enabled: true };
    this.app.setLoginItemSettings({ openAtLogin, ...(this.platform === 'win32' && entry) });
  }

  /** Sets the item and reads it back, since the system may refuse without a word. */
  change(on: boolean): Reading & { failure: ItemFailure | null } {
    try {
      this.set(on);
    } catch (error) {
      const failure = on ? 'register_threw' : 'unregister_threw';
      log(`${failure}: ${(error as Error).message}`);
      return { ...this.read(), failure };
    }
    const reading = this.read();
    return { ...reading, failure: this.failureIn(reading.state, on) };
  }

  private failureIn(state: ItemState, on: boolean): ItemFailure | null {
    if (state === (on ? 'on' : 'off')) return null;
    if (state === 'unknown') return 'read_threw';
    if (on && state === 'not_found') return 'not_found';
    const waits = on && state === 'disabled' && this.platform === 'darwin';
    return waits ? 'requires_approval' : 'readback_mismatch';
  }
}

/** An updated program lies in "current". */
const isUpdated = (execPath: string): boolean =>
  win32.basename(win32.dirname(execPath)).toLowerCase() === 'current';

/** The starter beside the updated program's folder outlives the updates. */
export function windowsLoginTarget(execPath: string, exists = existsSync): string {
  if (!isUpdated(execPath)) return execPath;
  const starter = win32.resolve(execPath, '../..', win32.basename(execPath));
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
