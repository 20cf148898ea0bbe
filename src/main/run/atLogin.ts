import { Listeners } from '../service/listeners';

/** Tells a start by the Windows login item from one by the user. */
export const LOGIN_ARG = '--kezlink-login';

let atLogin = false;
let hidden = false;
const opened = new Listeners<string>('first opening since the login');

/** Whether this run began without a window: at login, or after an update that nobody saw. */
export const isLoginLaunch = () => atLogin;

/** The same, while nobody has asked for its window. */
export const isHiddenAtLogin = () => hidden;

export function noteLoginLaunch(isOne: boolean): void {
  atLogin = hidden = isOne;
}

/** The user asks for the window, in one way or another. */
export function endHiding(via: string): void {
  hidden = false;
  opened.notify(via);
}

/** Runs `work` where the user can be there to see it: now, or when they open the window. */
export function onceSeen(work: (via?: string) => void): void {
  if (!hidden) {
    work();
    return;
  }
  const stop = opened.add((via) => {
    stop();
    work(via);
  });
}
