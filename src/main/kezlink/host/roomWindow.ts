import { once } from 'node:events';
import { type BrowserWindow, screen } from 'electron';
import { settlesWithin } from '../../service/settlesWithin';
import { INTERFACE_URL } from '../../windows/interface';
import { loadPage, makeWindow } from '../../windows/openPage';

const MS_TO_SHOW = 8000;

/** Makes the window that fills the display, still unseen. `fail` hears that its page can't go on. */
export async function openRoomWindow(fail: (why: string) => void): Promise<BrowserWindow> {
  const window = makeWindow('roomHost', {
    name: 'kezlink-host',
    window: {
      ...screen.getPrimaryDisplay().bounds,
      show: false,
      title: 'Kez room',
      backgroundColor: '#101114',
      frame: false,
      // On Windows a frame to resize it by would leave a strip of the wallpaper at both sides.
      thickFrame: false,
      hasShadow: false,
      focusable: false,
      skipTaskbar: true,
      resizable: false,
      movable: false,
      minimizable: false,
      maximizable: false,
      fullscreenable: false,
      enableLargerThanScreen: true,
      // The host itself says when nothing is to be drawn.
      webPreferences: { backgroundThrottling: false, spellcheck: false },
    },
  });
  const { webContents } = window;
  webContents.on('render-process-gone', (_event, { reason }) => fail(`renderer ${reason}`));
  webContents.on('did-fail-load', (_event, code, _description, _url, isMainFrame) => {
    if (isMainFrame) fail(`load ${code}`);
  });
  const shown = once(window, 'ready-to-show');
  loadPage(window, `${INTERFACE_URL}?kezlink-host`).catch(() => {}); // told above
  await settlesWithin(shown, MS_TO_SHOW);
  return window;
}
