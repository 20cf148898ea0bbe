import { Listeners } from '../service/listeners';

/** The argument of the Windows login item. A start by the user doesn't have it. */
export const LOGIN_ARG = '--kezlink-login';

let atLogin = false;
let hidden = false;
const opened = new Listeners<string>('first opening since the login');

/** Whether this run started without a window: at login, or after an update in the background. */
export const isLoginLaunch = () => atLogin;

/** Whether the window is still hidden since such a start. */
export const isHiddenAtLogin = () => hidden;

export function noteLoginLaunch(value: boolean): void {
  atLogin = hidden = value;
}

/** The user has asked for the window; `via` says how. */
export function endHiding(via: string): void {
  hidden = false;
  opened.notify(via);
}

/** Runs `work` now, or once the user opens the hidden window. */
export function onceWindowShown(work: (via?: string) => void): void {
  if (!hidden) {
    work();
    return;
  }
  const stop = opened.add((via) => {
    stop();
    work(via);
  });
}
