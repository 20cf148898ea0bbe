import { once } from 'node:events';
import { setTimeout as sleep } from 'node:timers/promises';
import { BrowserWindow, type NativeImage, type WebContents } from 'electron';
import { SPLASH_SIZE, splashLogoB64, splashUrl } from './splash';

/** The first frame takes longest, because the browser has to start. */
const FRAME_MS = 3000;

/**
 * Draws the splash with each status as a PNG. The updater shows them while the program is closed.
 * Frames that take too long are left out.
 */
export async function renderSplashFrames(
  statuses: Readonly<Record<string, string>>,
  scaleFactor: number,
  timeoutMs = 8000,
): Promise<Record<string, Buffer>> {
  const frames: Record<string, Buffer> = {};
  const logo = await splashLogoB64();
  if (!logo) return frames;
  const window = new BrowserWindow({
    ...SPLASH_SIZE,
    show: false,
    frame: false,
    transparent: true,
    backgroundColor: '#00000000',
    webPreferences: { sandbox: true, offscreen: { deviceScaleFactor: scaleFactor } },
  });
  const end = performance.now() + timeoutMs;
  for (const [name, status] of Object.entries(statuses)) {
    const left = Math.ceil(end - performance.now());
    if (left <= 0) break;
    const timeout = AbortSignal.timeout(Math.min(left, FRAME_MS));
    const picture = draw(window.webContents, splashUrl(logo, status), timeout);
    const png = await Promise.race([picture, once(timeout, 'abort')]).catch(() => null);
    if (Buffer.isBuffer(png)) frames[name] = png;
  }
  window.destroy();
  return frames;
}

async function draw(page: WebContents, url: string, timeout: AbortSignal): Promise<Buffer> {
  await page.loadURL(url);
  await page.executeJavaScript(DRAWN);
  let latest: NativeImage | undefined;
  const onPaint = (_event: unknown, _area: unknown, picture: NativeImage) => {
    latest = picture;
  };
  page.on('paint', onPaint);
  try {
    // A window's first frames may be blank or lack transparency.
    while (!latest || !showsTheSplash(latest.toBitmap())) {
      page.invalidate();
      await sleep(50, undefined, { signal: timeout });
    }
    return latest.toPNG();
  } finally {
    page.off('paint', onPaint);
  }
}

/** Runs in the page. Resolves once everything is drawn. */
const DRAWN = `(async () => {
  await Promise.all([document.fonts.ready, document.images[0].decode()]);
  for (const _ of [1, 2]) await new Promise(requestAnimationFrame);
})()`;

/** Whether the picture is mostly transparent, with some opaque pixels. */
function showsTheSplash(pixels: Buffer): boolean {
  const alphas = pixels.filter((_, i) => i % 4 === 3);
  const share = (matches: (alpha: number) => boolean) =>
    alphas.filter(matches).length / alphas.length;
  return share((alpha) => alpha < 16) >= 0.3 && share((alpha) => alpha > 200) >= 0.005;
}
