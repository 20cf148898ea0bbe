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

const made = new Listeners<BrowserWindow>('main window made');

/** `listener` gets each main window as it opens. */
export const onMainWindow = (listener: (window: BrowserWindow) => void) => made.add(listener);

/** Makes the main window, which shows itself once its page can be seen. */
export function createMainWindow(): void {
  // A display whose system magnifies everything may have less room than the window would take.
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
      // In the middle of the page's title strip, above its rail.
      trafficLightPosition: { x: 10, y: 10 },
      // A game may cover the window while its page listens and records.
      webPreferences: { backgroundThrottling: false },
    },
  });
  reopenMainWindowWith(createMainWindow);
  followPage(window);
  zoomByKeys(window.webContents);
  made.notify(window);

  const pushMaximized = (maximized: boolean) => () =>
    pushTo('main', IpcChannel.window.maximizedChanged, maximized);
  window.on('maximize', pushMaximized(true));
  window.on('unmaximize', pushMaximized(false));
  const show = () => {
    clearTimeout(late);
    if (window.isDestroyed() || isHiddenAtLogin()) return;
    window.show();
    if (!app.isPackaged && process.env.KEZ_DEV_TOOLS === '1') {
      window.webContents.openDevTools({ mode: 'detach' });
    }
  };
  // A page that paints nothing is never ready, and its program would run unseen.
  const late = setTimeout(show, LATE_MS);
  window.once('ready-to-show', () => void profileScopeReady.then(show));
  window.on('closed', noteMainWindowClosed);
}

function followPage(window: BrowserWindow): void {
  const page = window.webContents;
  let crashedAt = Number.NEGATIVE_INFINITY;
  page.on('did-fail-load', (_event, code, _description, _url, isMainFrame) => {
    if (isMainFrame && code !== ERR_ABORTED) reportStartupFailure('renderer_load_failed');
  });
  // A page that loads again hears nothing until it has come up.
  page.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) readyPage = undefined;
  });
  page.on('render-process-gone', (_event, { reason }) => {
    logger.error(`the main window's page is gone (${reason})`);
    noteRendererGone(reason);
    // A start that failed has ended the program by now, or begun it again.
    if (reason === 'clean-exit' || window.isDestroyed()) return;
    const again = performance.now() - crashedAt < CRASH_LOOP_MS;
    crashedAt = performance.now();
    // Another load doesn't help a page that crashes at once; a new start may.
    if (again) window.destroy();
    else loadInterface('main', window);
  });
}

let pageIsReady: () => void;
const pageReady = new Promise<void>((resolve) => {
  pageIsReady = resolve;
});
let readyPage: WebContents | undefined;
let wish: (() => void) | undefined;

const pagesReady = new Listeners<void>('main page ready');
/** Tells each time that the main window's page has come up, and hears what is pushed to it. */
export const onPageReady = (listener: () => void) => pagesReady.add(listener);

export function isPageReady(): boolean {
  const window = windowNamed('main');
  return window !== undefined && window.webContents === readyPage;
}

/** The main window's page says that it has come up. */
export function notePageReady(): void {
  noteRendererReady();
  pageIsReady();
  readyPage = windowNamed('main')?.webContents;
  wish?.();
  wish = undefined;
  pagesReady.notify();
}

/**
 * Brings the main window up, and pushes to its page what the user has asked for on the desktop: at
 * once, or when the page can hear it. Answers how.
 */
export function askMainWindow<E extends AnyPush>(
  channel: Channel<E>,
  payload: PayloadOf<E>,
): 'focused' | 'reopened' | 'deferred' {
  const isOpen = windowNamed('main') !== undefined;
  const push = () => windowNamed('main')?.webContents.send(channel, payload);
  const isReady = isPageReady();
  wish = isReady ? undefined : push;
  revealMainWindow('room');
  if (!isReady) return isOpen ? 'deferred' : 'reopened';
  push();
  return 'focused';
}

/** Settles once the first page has come up, and has asked for what it shows, or is late. */
export async function firstPageSettled(): Promise<void> {
  await settlesWithin(pageReady, LATE_MS);
  await sleep(SETTLING_MS);
}
