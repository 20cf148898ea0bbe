import { BrowserWindow, type WebContents } from 'electron';
import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';

/** The window that a request comes from, and applies to. */
const windowOf = (page: WebContents) => BrowserWindow.fromWebContents(page);

const { window } = IpcChannel;
handle(window.minimize, [], (page) => windowOf(page)?.minimize());
handle(window.maximizeToggle, [], (page) => {
  const target = windowOf(page);
  if (target?.isMaximized()) target.unmaximize();
  else target?.maximize();
});
handle(window.close, [], (page) => windowOf(page)?.close());
handle(window.isMaximized, [], (page) => windowOf(page)?.isMaximized() ?? false);
handle(window.fullscreenToggle, [], (page) => {
  const target = windowOf(page);
  if (!target) return false;
  const fullscreen = !target.isFullScreen();
  target.setFullScreen(fullscreen);
  return fullscreen;
});
handle(window.isFullscreen, [], (page) => windowOf(page)?.isFullScreen() ?? false);
handle(window.setButtonsVisible, [z.boolean().catch(false)], (visible, page) => {
  if (process.platform === 'darwin') windowOf(page)?.setWindowButtonVisibility(visible);
});
