import { once } from 'node:events';
import { setTimeout as sleep } from 'node:timers/promises';
import { BrowserWindow, type NativeImage, type WebContents } from 'electron';
import { SPLASH_SIZE, splashLogoB64, splashUrl } from './splash';

/** The first one waits for the browser to get going. */
const FRAME_MS = 3000;

/**
 * Draws the splash with each status as a PNG, for who shows it while the program is gone. What isn't
 * drawn in time is left out.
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
    const late = AbortSignal.timeout(Math.min(left, FRAME_MS));
    const picture = draw(window.webContents, splashUrl(logo, status), late);
    const png = await Promise.race([picture, once(late, 'abort')]).catch(() => null);
    if (Buffer.isBuffer(png)) frames[name] = png;
  }
  window.destroy();
  return frames;
}

async function draw(page: WebContents, url: string, late: AbortSignal): Promise<Buffer> {
  await page.loadURL(url);
  await page.executeJavaScript(DRAWN);
  let latest: NativeImage | undefined;
  const keep = (_event: unknown, _area: unknown, picture: NativeImage) => {
    latest = picture;
  };
  page.on('paint', keep);
  try {
    // The first pictures of a window may be blank, or lack the transparency.
    while (!latest || !showsTheSplash(latest.toBitmap())) {
      page.invalidate();
      await sleep(50, undefined, { signal: late });
    }
    return latest.toPNG();
  } finally {
    page.off('paint', keep);
  }
}

/** Runs in the page: settles once everything is drawn. */
const DRAWN = `(async () => {
  await Promise.all([document.fonts.ready, document.images[0].decode()]);
  for (const _ of [1, 2]) await new Promise(requestAnimationFrame);
})()`;

/** Mostly clear, with some opaque ink. */
function showsTheSplash(pixels: Buffer): boolean {
  const alphas = pixels.filter((_, i) => i % 4 === 3);
  const share = (is: (alpha: number) => boolean) => alphas.filter(is).length / alphas.length;
  return share((alpha) => alpha < 16) >= 0.3 && share((alpha) => alpha > 200) >= 0.005;
}
