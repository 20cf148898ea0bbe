import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { BrowserWindow, screen } from 'electron';
import { escapeHtml } from './html';
import style from './splash.css';

export const SPLASH_SIZE = { width: 320, height: 170 };
const LOGO = join(import.meta.dirname, '../renderer/img/kez-text.png');

/** Returns the logo as Base64, or `null` if it can't be read. Then there is no splash. */
export const splashLogoB64 = (): Promise<string | null> =>
  readFile(LOGO, 'base64').catch(() => null);

/** Shows a splash with the logo and one line of status, above all other windows. */
export async function createSplashWindow(status: string): Promise<BrowserWindow | null> {
  const logo = await splashLogoB64();
  if (!logo) return null;
  const { x, y, width, height } = screen.getPrimaryDisplay().workArea;
  const window = new BrowserWindow({
    ...SPLASH_SIZE,
    x: Math.round(x + (width - SPLASH_SIZE.width) / 2),
    y: Math.round(y + (height - SPLASH_SIZE.height) / 2),
    show: false,
    frame: false,
    transparent: true,
    backgroundColor: '#00000000',
    hasShadow: false,
    resizable: false,
    maximizable: false,
    minimizable: false,
    fullscreenable: false,
    alwaysOnTop: true,
    skipTaskbar: true,
    focusable: false,
    webPreferences: { sandbox: true },
  });
  window.once('ready-to-show', () => window.showInactive());
  window.loadURL(splashUrl(logo, status)).catch(() => {});
  return window;
}

const POLICY =
  "default-src 'none'; style-src 'unsafe-inline'; script-src 'unsafe-inline'; img-src data:";

export function splashUrl(logoB64: string, status: string): string {
  const page = `<!doctype html>
<html>
<head><meta charset="utf-8"><meta http-equiv="Content-Security-Policy" content="${POLICY}"><title>Kez</title><style>${style}</style></head>
<body>
<img src="data:image/png;base64,${logoB64}" alt="Kez">
<p id="status">${escapeHtml(status)}</p>
<script>(${FIT_STATUS})()</script>
</body>
</html>`;
  return `data:text/html;charset=utf-8,${encodeURIComponent(page)}`;
}

/** Runs in the page. Shrinks a long status until it fits. */
const FIT_STATUS = `() => {
  const line = document.getElementById('status');
  const fit = () => {
    let size = 16;
    do line.style.fontSize = size + 'px';
    while (line.scrollWidth > line.clientWidth + 0.5 && (size -= 0.5) >= 10);
  };
  fit();
  document.fonts.ready.then(fit);
}`;
