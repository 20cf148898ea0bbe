import { BrowserWindow, screen } from 'electron';
import type { Box } from '#shared/entrance/box';
import { escapeHtml } from '../windows/html';
import style from './driveOverlay.css';

const SIZE = { width: 360, height: 48 };
const TOP_GAP = 8;
const STOP_URL = 'kez-act://stop';
const POLICY = "default-src 'none'; style-src 'unsafe-inline'";

interface Options {
  characterName: string;
  /** What the user presses to stop her. */
  hotkeyLabel: string;
  /** Where she drives. */
  near: Box;
  onStop: () => void;
}

export interface DriveOverlay {
  setDetail(text: string): void;
  /** Where it is, as long as it is there. */
  rect(): Box | undefined;
  close(): void;
}

/** Tells the user, above all windows, that a companion has the mouse, and has a button to stop her. */
export function createDriveOverlay(options: Options): DriveOverlay {
  const { near, onStop } = options;
  const middle = { x: Math.round(near.x + near.w / 2), y: Math.round(near.y + near.h / 2) };
  const { workArea } = screen.getDisplayNearestPoint(middle);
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
  // Else macOS takes the program for one without a place in the dock.
  const everywhere = { visibleOnFullScreen: true, skipTransformProcessType: true };
  window.setVisibleOnAllWorkspaces(true, everywhere);
  window.setContentProtection(true);

  const { webContents } = window;
  webContents.on('will-navigate', (event, url) => {
    event.preventDefault();
    if (url.startsWith(STOP_URL)) onStop();
  });
  webContents.setWindowOpenHandler(() => ({ action: 'deny' }));
  window.once('ready-to-show', () => window.showInactive());
  window.loadURL(pageOf(options)).catch(() => {});

  return {
    setDetail(text) {
      if (window.isDestroyed()) return;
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

function pageOf({ characterName, hotkeyLabel }: Options): string {
  const page = `<!doctype html>
<html>
<head><meta charset="utf-8"><meta http-equiv="Content-Security-Policy" content="${POLICY}"><title>Kez driving</title><style>${style}</style></head>
<body>
<main>
<i></i>
<div>
<p>${escapeHtml(characterName)} is driving</p>
<p id="detail">Touch the mouse or keyboard, or ${escapeHtml(hotkeyLabel)}, to stop.</p>
</div>
<a href="${STOP_URL}" draggable="false">Stop</a>
</main>
</body>
</html>`;
  return `data:text/html;charset=utf-8,${encodeURIComponent(page)}`;
}
