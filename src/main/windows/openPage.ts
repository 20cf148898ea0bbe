import { join } from 'node:path';
import { app, BrowserWindow, type BrowserWindowConstructorOptions } from 'electron';
import type { PageName } from '#shared/pages';
import { admitPage } from '../ipc/pages';
import { INTERFACE_URL } from './interface';
import { keepInPlace } from './links';
import { offerContextMenu } from './menus';
import { nameWindow, windowNamed } from './named';

const BRIDGES = join(import.meta.dirname, '../bridge');

interface Opening {
  name: PageName;
  window: BrowserWindowConstructorOptions;
}

/** Opens the window that shows this page of the interface. */
export function openPage(opening: Opening): BrowserWindow {
  const window = makeWindow('index', opening);
  loadInterface(opening.name, window);
  return window;
}

/** Brings up the window that shows this page, and opens it unless it is open. */
export function showPage(opening: Opening): void {
  const open = windowNamed(opening.name);
  if (open) open.focus();
  else openPage(opening);
}

/** Loads the window's page, or loads it again. Listeners hear of a failure. */
export function loadInterface(name: PageName, window: BrowserWindow): void {
  const query = name === 'main' ? mainQuery() : `?${name}`;
  loadPage(window, INTERFACE_URL + query).catch(() => {});
}

/** A development run may leave out the first run and the sign-in. */
const mainQuery = (): string =>
  !app.isPackaged && process.env.KEZ_DEV_AT_HOME === '1' ? '?main&at-home' : '';

/**
 * Makes a window whose page may use a bridge, without a page yet. It is known by its name until it
 * closes, and no link leads its page elsewhere.
 */
export function makeWindow(bridge: string, { name, window: options }: Opening): BrowserWindow {
  const preload = join(BRIDGES, `${bridge}.cjs`);
  const webPreferences = { ...options.webPreferences, preload, sandbox: true };
  const window = new BrowserWindow({ ...options, webPreferences });
  // Pages of one origin grow together, and those that float have their own ways to be larger.
  if (name !== 'main') window.webContents.setZoomMode('isolated');
  keepInPlace(window.webContents);
  offerContextMenu(window.webContents);
  nameWindow(name, window);
  return window;
}

/** Takes a window's page to the one address where it may use its bridge. */
export function loadPage(window: BrowserWindow, url: string): Promise<void> {
  admitPage(window.webContents, url);
  return window.loadURL(url);
}
