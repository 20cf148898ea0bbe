import type { BrowserWindow } from 'electron';

/** Hides a window. Returns false for a fullscreen one on a Mac, which would leave a black screen. */
export function hideWindow(window: BrowserWindow): boolean {
  if (process.platform === 'darwin' && window.isFullScreen()) return false;
  window.hide();
  return true;
}
