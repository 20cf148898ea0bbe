import type { BrowserWindow, WebContents } from 'electron';
import { LOGIN_ARG } from '../run/atLogin';
import { logger } from '../service/log';

type WindowGetter = () => BrowserWindow | null;

let mainWindow: WindowGetter = () => null;
let safeWindow: WindowGetter = () => null;
let onSecondLaunch = () => false;

export function setMainWindowGetter(getter: WindowGetter): void {
  mainWindow = getter;
}

export function setSafeWindowGetter(getter: WindowGetter): void {
  safeWindow = getter;
}

const unlessDestroyed = (window: BrowserWindow | null) => (window?.isDestroyed() ? null : window);

/** The window that stands for the program: safe mode's while it is open, else the main one. */
const focusableWindow: WindowGetter = () =>
  unlessDestroyed(safeWindow()) ?? unlessDestroyed(mainWindow());

/** The main window's page, while there is one. */
export const mainPage = (): WebContents | undefined => unlessDestroyed(mainWindow())?.webContents;

export const isMainWindowSender = (sender: WebContents): boolean => sender === mainPage();

/** The handler answers whether it dealt with the launch; otherwise the open window comes forward. */
export function setSecondLaunchHandler(handler: () => boolean): void {
  onSecondLaunch = handler;
}

/** The program was launched again while this process runs. */
export function handleSecondLaunch(argv: string[]): void {
  // By the system at login, and not by the user.
  if (argv.includes(LOGIN_ARG)) return;
  try {
    if (onSecondLaunch()) return;
  } catch (error) {
    logger.warn(`second launch: ${(error as Error).message}`);
  }
  const window = focusableWindow();
  if (!window) return;
  if (window.isMinimized()) {
    window.restore();
  } else if (!window.isVisible()) {
    if (process.platform !== 'linux') window.setOpacity(1);
    window.show();
  }
  window.focus();
}

let settleScope: () => void;

/** Settles once it is known whose profile this start works in. */
export const profileScopeReady = new Promise<void>((resolve) => {
  settleScope = resolve;
});
export const markProfileScopeReady = (): void => settleScope();
