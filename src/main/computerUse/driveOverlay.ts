/*
 * Puts a small bar at the top of the display that holds the shared window and reports a click on
 * its button. The page is built as a data URL from translated texts and has no script of its own.
 * The main process reaches into it with executeJavaScript, both to wait for the click and to
 * change the step text. Loading runs in the background, so the caller gets the handle at once. The
 * handle's methods check for a destroyed window first and can be called after closing.
 */
import { BrowserWindow, screen } from 'electron';
import type { Rect } from '#shared/entrance/rect';
import { formatMessage } from '#shared/i18n/format';
import { documentLanguage, normalizeUiLanguage, type UiLanguage } from '#shared/i18n/languages';
import { DRIVING_COPY } from '#shared/i18n/mainTexts';
import { loadConfig } from '../config/store';
import { logger } from '../service/log';
import { escapeHtml } from '../windows/html';
import style from './driveOverlay.css';

const SIZE = { width: 440, height: 48 };
const TOP_GAP = 8;
/** Resolves when the button is clicked. The page needs no bridge script for this. */
const PRESSED = `new Promise((resolve) => {
  document.querySelector('button').addEventListener('click', () => resolve());
})`;
/**
 * The page can load nothing and run no script of its own. Its one style sheet is inline, which is
 * why inline styles are allowed.
 */
const POLICY = "default-src 'none'; style-src 'unsafe-inline'";

interface Options {
  characterName: string;
  /** The keys that stop the companion. */
  hotkeyLabel: string;
  /** The shared window. */
  near: Rect;
  /**
   * Called at most once, after a click. The overlay stays open until close() is called.
   */
  onStop: () => void;
}

interface DriveOverlay {
  setDetail(text: string): void;
  /** Returns the area of the overlay, or `undefined` if it is closed. */
  rect(): Rect | undefined;
  close(): void;
}

/** Shows above all windows that a companion is using the computer, with a button to stop her. */
export function createDriveOverlay(options: Options): DriveOverlay {
  const { near, onStop } = options;
  // The centre decides which display gets the bar. An area at 10, 10 of 400 by 300 gives the point
  // 210, 160.
  const middle = { x: Math.round(near.x + near.w / 2), y: Math.round(near.y + near.h / 2) };
  const { workArea } = screen.getDisplayNearestPoint(middle);
  // Centred in the work area: with x 0 and width 1440, the bar starts at (1440 - 440) / 2 = 500.
  // It can't take the focus, so keystrokes keep going to the window being controlled.
  const window = new BrowserWindow({
    ...SIZE,
    x: Math.round(workArea.x + (workArea.width - SIZE.width) / 2),
    y: workArea.y + TOP_GAP,
    title: 'Kez driving',
    show: false,
    frame: false,
    transparent: true,
    backgroundColor: '#00000000',
    hasShadow: false,
    resizable: false,
    movable: false,
    minimizable: false,
    maximizable: false,
    fullscreenable: false,
    skipTaskbar: true,
    focusable: false,
    alwaysOnTop: true,
    acceptFirstMouse: true,
    ...(process.platform === 'darwin' && { type: 'panel' }),
    webPreferences: { sandbox: true },
  });
  window.setAlwaysOnTop(true, 'screen-saver');
  // Without this, macOS removes the program from the Dock.
  const everywhere = { visibleOnFullScreen: true, skipTransformProcessType: true };
  window.setVisibleOnAllWorkspaces(true, everywhere);
  // Keeps the bar out of screen captures.
  window.setContentProtection(true);

  const { webContents } = window;
  webContents.on('will-navigate', (event) => event.preventDefault());
  webContents.setWindowOpenHandler(() => ({ action: 'deny' }));
  // Registered before the page loads, so the event can't be missed. Showing it inactive leaves the
  // active window as it is.
  window.once('ready-to-show', () => window.showInactive());
  const show = async () => {
    const { ui_language } = await loadConfig();
    // The overlay may have been closed while the settings were loading, and a destroyed window
    // can't load a page.
    if (window.isDestroyed()) return;
    await window.loadURL(pageOf(options, normalizeUiLanguage(ui_language)));
    // Stays pending until the button is clicked, so the next line runs only then.
    await webContents.executeJavaScript(PRESSED);
    onStop();
  };
  // Closing the overlay can also break off the loading or the wait for a click. That is expected
  // and isn't logged.
  show().catch((error: Error) => {
    if (!window.isDestroyed()) logger.warn(`the drive overlay failed: ${error.message}`);
  });

  return {
    setDetail(text) {
      if (window.isDestroyed()) return;
      // As a JSON string the text can't end the script early, and textContent shows tags as plain
      // text.
      const change = `document.getElementById('detail').textContent = ${JSON.stringify(text)}`;
      webContents.executeJavaScript(change).catch(() => {});
    },
    rect() {
      if (window.isDestroyed()) return undefined;
      const { x, y, width: w, height: h } = window.getBounds();
      return { x, y, w, h };
    },
    close() {
      if (!window.isDestroyed()) window.destroy();
    },
  };
}

function pageOf({ characterName, hotkeyLabel }: Options, language: UiLanguage): string {
  const { title, hint, stop } = DRIVING_COPY[language];
  const page = `<!doctype html>
<html lang="${documentLanguage(language)}">
<head><meta charset="utf-8"><meta http-equiv="Content-Security-Policy" content="${POLICY}"><title>Kez driving</title><style>${style}</style></head>
<body>
<main>
<i></i>
<div>
<p>${escapeHtml(formatMessage(title, { name: characterName }, language))}</p>
<p id="detail">${escapeHtml(formatMessage(hint, { keys: hotkeyLabel }, language))}</p>
</div>
<button>${stop}</button>
</main>
</body>
</html>`;
  // Encoding is needed because a raw # in the page or its style would end the data and start a
  // fragment.
  return `data:text/html;charset=utf-8,${encodeURIComponent(page)}`;
}
