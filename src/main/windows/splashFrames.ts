import { setTimeout as sleep } from 'node:timers/promises';
import { BrowserWindow, type WebContents } from 'electron';
import { settlesWithin } from '../service/settlesWithin';
import { SPLASH_SIZE, splashLogoB64, splashUrl } from './splash';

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
    width: Math.round(SPLASH_SIZE.width * scaleFactor),
    height: Math.round(SPLASH_SIZE.height * scaleFactor),
    show: false,
    frame: false,
    transparent: true,
    backgroundColor: '#00000000',
    // Off the screen a pixel is a pixel, whatever the display's own scale.
    webPreferences: { sandbox: true, offscreen: true },
  });
  const drawAll = async () => {
    for (const [name, status] of Object.entries(statuses)) {
      await window.loadURL(splashUrl(logo, status, scaleFactor));
      await window.webContents.executeJavaScript(DRAWN);
      frames[name] = await takePicture(window.webContents);
    }
  };
  await settlesWithin(drawAll(), timeoutMs);
  window.destroy();
  return { ...frames };
}

/** Runs in the page: settles once everything is drawn. */
const DRAWN = `(async () => {
  await Promise.all([document.fonts.ready, document.images[0].decode()]);
  for (const _ of [1, 2]) await new Promise(requestAnimationFrame);
})()`;

/** The first pictures of a window may be blank, or lack the transparency. */
async function takePicture(page: WebContents): Promise<Buffer> {
  for (;;) {
    const picture = await page.capturePage();
    if (showsTheSplash(picture.toBitmap())) return picture.toPNG();
    await sleep(50);
  }
}

/** Mostly clear, with some opaque ink. */
function showsTheSplash(pixels: Buffer): boolean {
  const alphas = pixels.filter((_, i) => i % 4 === 3);
  const share = (is: (alpha: number) => boolean) => alphas.filter(is).length / alphas.length;
  return share((alpha) => alpha < 16) >= 0.3 && share((alpha) => alpha > 200) >= 0.005;
}
