/** Tells a start by the Windows login item from one by the user. */
export const LOGIN_ARG = '--kezlink-login';

let hidden = false;

/** Whether the system started the program at login, and nobody has asked for its window since. */
export const isHiddenAtLogin = () => hidden;

export function setHiddenAtLogin(hide: boolean): void {
  hidden = hide;
}
