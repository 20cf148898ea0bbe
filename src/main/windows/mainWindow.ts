import { setTimeout as sleep } from 'node:timers/promises';
import { app, type BrowserWindow, nativeTheme, screen, type WebContents } from 'electron';
import { IpcChannel } from '#shared/ipc/contract';
import type { AnyPush, Channel, PayloadOf } from '#shared/ipc/entry';
import { profileScopeReady } from '../profile/scopeReady';
import { isHiddenAtLogin } from '../run/atLogin';
import {
  noteMainWindowClosed,
  noteRendererGone,
  noteRendererReady,
  reportStartupFailure,
} from '../run/bootGuard';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { finishPage } from './finishPage';
import { hideWindow } from './hideWindow';
import { appIcon } from './icon';
import { windowNamed } from './named';
import { loadInterface, openPage } from './openPage';
import { pushTo } from './push';
import { reopenMainWindowWith, revealMainWindow } from './reveal';
import { zoomByKeys } from './zoom';

const ERR_ABORTED = -3;
const CRASH_LOOP_MS = 10_000;
const LATE_MS = 5000;
const SETTLING_MS = 500;
const FINISHING_MS = 5000;

const created = new Listeners<BrowserWindow>('main window made');

/** Calls `listener` with each main window that opens. */
export const onMainWindow = (listener: (window: BrowserWindow) => void) => created.add(listener);

/** Creates the main window, which appears once its page is drawn. */
export function createMainWindow(): void {
  // With a high display scale, the screen may be smaller than the window.
  const { width, height } = screen.getPrimaryDisplay().workAreaSize;
  const window = openPage({
    name: 'main',
    window: {
      width: Math.min(1180, width),
      height: Math.min(720, height),
      minWidth: Math.min(1000, width),
      minHeight: Math.min(560, height),
      center: true,
      show: false,
      title: 'Kez',
      icon: appIcon(),
      backgroundColor: nativeTheme.shouldUseDarkColors ? '#0E141E' : '#FDFEFF',
      frame: process.platform !== 'win32',
      titleBarStyle: process.platform === 'darwin' ? 'hiddenInset' : 'default',
      // Centred in the page's title strip, above its rail.
      trafficLightPosition: { x: 10, y: 10 },
      // A game may cover the window while its page records and listens.
      webPreferences: { backgroundThrottling: false },
    },
  });
  reopenMainWindowWith(createMainWindow);
  followPage(window);
  zoomByKeys(window.webContents);
  created.notify(window);

  const pushMaximized = (maximized: boolean) => () =>
    pushTo('main', IpcChannel.window.maximizedChanged, maximized);
  window.on('maximize', pushMaximized(true));
  window.on('unmaximize', pushMaximized(false));
  const show = () => {
    clearTimeout(showAnyway);
    if (window.isDestroyed() || isHiddenAtLogin()) return;
    window.show();
    if (!app.isPackaged && process.env.KEZ_DEV_TOOLS === '1') {
      window.webContents.openDevTools({ mode: 'detach' });
    }
  };
  // Show the window anyway if the page draws nothing, so that the program doesn't run invisibly.
  const showAnyway = setTimeout(show, LATE_MS);
  window.once('ready-to-show', () => void profileScopeReady.then(show));
  closeAfterSaving(window);
  window.on('closed', noteMainWindowClosed);
}

/** Closes the window once its page has saved the user's changes, or after a moment. */
function closeAfterSaving(window: BrowserWindow): void {
  let isFinished = false;
  window.on('close', (event) => {
    if (isFinished || !isPageReady()) return;
    event.preventDefault();
    const isHidden = hideWindow(window);
    void settlesWithin(finishPage(window), FINISHING_MS).then(() => {
      // The user may have opened the window again.
      if (window.isDestroyed() || (isHidden && window.isVisible())) return;
      isFinished = true;
      window.close();
    });
  });
}

function followPage(window: BrowserWindow): void {
  const page = window.webContents;
  let crashedAt = Number.NEGATIVE_INFINITY;
  page.on('did-fail-load', (_event, code, _description, _url, isMainFrame) => {
    if (isMainFrame && code !== ERR_ABORTED) reportStartupFailure('renderer_load_failed');
  });
  // A reloading page misses pushes until it is ready.
  page.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) readyPage = undefined;
  });
  page.on('render-process-gone', (_event, { reason }) => {
    logger.error(`the main window's page is gone (${reason})`);
    noteRendererGone(reason);
    // `noteRendererGone` may have ended or restarted the program.
    if (reason === 'clean-exit' || window.isDestroyed()) return;
    const isCrashLoop = performance.now() - crashedAt < CRASH_LOOP_MS;
    crashedAt = performance.now();
    // After a second crash, close the window: a reload doesn't help, but a restart may.
    if (isCrashLoop) window.destroy();
    else loadInterface('main', window);
  });
}

let pageIsReady: () => void;
const pageReady = new Promise<void>((resolve) => {
  pageIsReady = resolve;
});
let readyPage: WebContents | undefined;
let pendingPush: (() => void) | undefined;

const pagesReady = new Listeners<void>('main page ready');
/** Calls `listener` each time the main window's page is ready to receive pushes. */
export const onPageReady = (listener: () => void) => pagesReady.add(listener);

export function isPageReady(): boolean {
  const window = windowNamed('main');
  return window !== undefined && window.webContents === readyPage;
}

/** The main window's page has reported that it is ready. */
export function notePageReady(): void {
  noteRendererReady();
  pageIsReady();
  readyPage = windowNamed('main')?.webContents;
  pendingPush?.();
  pendingPush = undefined;
  pagesReady.notify();
}

/**
 * Shows the main window, and pushes a request from the desktop once the page is ready. Returns how
 * the window was shown.
 */
export function askMainWindow<E extends AnyPush>(
  channel: Channel<E>,
  payload: PayloadOf<E>,
): 'focused' | 'reopened' | 'deferred' {
  const isOpen = windowNamed('main') !== undefined;
  const push = () => windowNamed('main')?.webContents.send(channel, payload);
  const isReady = isPageReady();
  pendingPush = isReady ? undefined : push;
  revealMainWindow('room');
  if (!isReady) return isOpen ? 'deferred' : 'reopened';
  push();
  return 'focused';
}

/** Resolves once the first page has loaded its data, or after a few seconds. */
export async function firstPageSettled(): Promise<void> {
  await settlesWithin(pageReady, LATE_MS);
  await sleep(SETTLING_MS);
}
