import type { BrowserWindow } from 'electron';

/**
 * Lets a page save what the user has changed, before its window closes. All earlier calls of the
 * page have arrived once this resolves.
 */
export const finishPage = (window: BrowserWindow): Promise<unknown> =>
  window.webContents.executeJavaScript('window.beforeClose?.()');
