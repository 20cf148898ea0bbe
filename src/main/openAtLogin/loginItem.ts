import { existsSync } from 'node:fs';
import { win32 } from 'node:path';
import type { App, LoginItemSettings } from 'electron';
import { LOGIN_ARG } from '../run/atLogin';
import { loggerFor } from '../service/log';

export const WIN_RUN_NAME = 'KezRazodAdad';

/** "disabled": the user has turned the item off in the system, or must still allow it. */
export type ItemState = 'on' | 'off' | 'disabled' | 'not_found' | 'unknown';

/** Why a change of the item failed. After "requires_approval", a Mac's user can still allow it. */
export type ItemFailure =
  | 'register_threw'
  | 'unregister_threw'
  | 'read_threw'
  | 'requires_approval'
  | 'not_found'
  | 'readback_mismatch';

interface Reading {
  state: ItemState;
  /** The number of login items that the system lists for this program. */
  items: number;
}

const kezlink = loggerFor('kezlink');
export const log = (message: string) => kezlink.info(`open at login: ${message}`);

/** The system's login item, which opens the program at login. */
export class LoginItem {
  /** The program that the item starts on Windows. On a Mac, it is always this program. */
  readonly program: string;
  private readonly programKind: 'exe' | 'velopack_current' | 'velopack_stub';

  constructor(
    private readonly app: Pick<App, 'getLoginItemSettings' | 'setLoginItemSettings'>,
    readonly platform: 'win32' | 'darwin',
    execPath: string,
  ) {
    this.program = windowsLoginTarget(execPath);
    if (this.program !== execPath) this.programKind = 'velopack_stub';
    else this.programKind = isInCurrentFolder(execPath) ? 'velopack_current' : 'exe';
  }

  /** The properties for analytics. */
  get props() {
    const { platform, programKind } = this;
    return { platform, ...(platform === 'win32' && { target_kind: programKind }) };
  }

  read(program = this.program): Reading {
    // Without quotes, the shell would cut the path at its first space.
    const item = { path: `"${program}"`, args: [LOGIN_ARG] };
    const query = this.platform === 'win32' ? item : undefined;
    try {
      const answer = this.app.getLoginItemSettings(query);
      // Macs have no `launchItems`.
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

  /** Sets the item and reads it back, since the system may refuse silently. */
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
    const needsApproval = on && state === 'disabled' && this.platform === 'darwin';
    return needsApproval ? 'requires_approval' : 'readback_mismatch';
  }
}

/** Whether the program was installed by the updater, which uses a folder named "current". */
const isInCurrentFolder = (execPath: string): boolean =>
  win32.basename(win32.dirname(execPath)).toLowerCase() === 'current';

/**
 * Returns the program that the login item should start. The starter beside the "current" folder
 * survives updates.
 */
export function windowsLoginTarget(execPath: string, exists = existsSync): string {
  if (!isInCurrentFolder(execPath)) return execPath;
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
  // `status` is missing before macOS 13.
  if (!answer.status) return answer.openAtLogin ? 'on' : 'off';
  return MAC_STATES[answer.status];
}

const MAC_STATES: Record<LoginItemSettings['status'], ItemState> = {
  enabled: 'on',
  'requires-approval': 'disabled',
  'not-found': 'not_found',
  'not-registered': 'off',
};
