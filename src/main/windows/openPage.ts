import { join } from 'node:path';
import { app, BrowserWindow, type BrowserWindowConstructorOptions } from 'electron';
import type { PageName } from '#shared/pages';
import { admitPage } from '../ipc/pages';
import { INTERFACE_URL } from './interface';
import { keepInPlace } from './links';
import { offerContextMenu } from './menus';
import { nameWindow, windowNamed } from './named';

const BRIDGES = join(import.meta.dirname, '../bridge');

interface PageWindow {
  name: PageName;
  window: BrowserWindowConstructorOptions;
}

/** Opens a window with this page of the interface. */
export function openPage(pageWindow: PageWindow): BrowserWindow {
  const window = makeWindow('index', pageWindow);
  loadInterface(pageWindow.name, window);
  return window;
}

/** Focuses the window of this page, or opens it. */
export function showPage(pageWindow: PageWindow): void {
  const open = windowNamed(pageWindow.name);
  if (open) open.focus();
  else openPage(pageWindow);
}

/** Loads or reloads the window's page. The window's own listeners handle failures. */
export function loadInterface(name: PageName, window: BrowserWindow): void {
  const query = name === 'main' ? mainQuery() : `?${name}`;
  loadPage(window, INTERFACE_URL + query).catch(() => {});
}

/** A development run can skip the first run and the sign-in. */
const mainQuery = (): string =>
  !app.isPackaged && process.env.KEZ_DEV_AT_HOME === '1' ? '?main&at-home' : '';

/**
 * Creates a window with a bridge but without a page. Registers its name, and keeps links from
 * navigating away.
 */
export function makeWindow(bridge: string, { name, window: options }: PageWindow): BrowserWindow {
  const preload = join(BRIDGES, `${bridge}.cjs`);
  const webPreferences = { ...options.webPreferences, preload, sandbox: true };
  const window = new BrowserWindow({ ...options, webPreferences });
  // By default all pages of one origin share a zoom level. Floating pages have their own controls.
  if (name !== 'main') window.webContents.setZoomMode('isolated');
  keepInPlace(window.webContents);
  offerContextMenu(window.webContents);
  nameWindow(name, window);
  return window;
}

/** Loads the only address where this page may use its bridge. */
export function loadPage(window: BrowserWindow, url: string): Promise<void> {
  admitPage(window.webContents, url);
  return window.loadURL(url);
}
