import { existsSync } from 'node:fs';
import { mkdir, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { type BrowserWindow, screen } from 'electron';
import type { UiLanguage } from '#shared/i18n/languages';
import { readIfThere } from '../../storage/files';
import { renderSplashFrames } from '../../windows/splashFrames';
import { log } from './log';
import { updateScreenTexts } from './screenTexts';

/** Increase this when the splash or its texts change. */
const FRAMES_VERSION = '5';
const SLOW_AFTER_MS = 8000;
const OVERLAY_SHOWN_TIMEOUT_MS = 1500;

const rendering = new Map<string, Promise<string[]>>();

/**
 * Draws the pictures for the update tool if they are missing. Returns the names of the existing
 * ones.
 */
export function ensureOverlayFrames(folder: string, language: UiLanguage): Promise<string[]> {
  const scale = screen.getPrimaryDisplay().scaleFactor;
  const key = [FRAMES_VERSION, scale, language].join('|');
  const running = rendering.get(key);
  if (running) return running;
  const frames = renderFrames(folder, key, scale, updateScreenTexts(language));
  rendering.set(key, frames);
  return frames.finally(() => rendering.delete(key));
}

async function renderFrames(
  folder: string,
  key: string,
  scale: number,
  texts: Record<string, string>,
): Promise<string[]> {
  const keyFile = join(folder, 'frames.key');
  const wanted = Object.keys(texts);
  const pictureOf = (name: string) => join(folder, `${name}.png`);
  const storedKey = await readIfThere(keyFile).catch(() => undefined);
  if (storedKey === key && wanted.every((name) => existsSync(pictureOf(name)))) return wanted;

  const startedAt = Date.now();
  const frames = Object.entries(await renderSplashFrames(texts, scale));
  await rm(folder, { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  for (const [name, png] of frames) await writeFile(pictureOf(name), png);
  if (frames.length === wanted.length) await writeFile(keyFile, key);
  const ms = Date.now() - startedAt;
  log(`rendered ${frames.length}/${wanted.length} overlay frames at ${scale}x in ${ms} ms`);
  return frames.map(([name]) => name);
}

const shownMark = (folder: string) => join(folder, 'shown');

/**
 * Prepares the update tool to show its pictures exactly where the splash is. Returns false if that
 * fails.
 */
export async function prepareOverlay(
  folder: string,
  splash: BrowserWindow,
  language: UiLanguage,
): Promise<boolean> {
  try {
    const frames = await ensureOverlayFrames(folder, language);
    if (!frames.includes('updating')) return false;
    // The splash is on the primary display, whose origin is also that of the physical pixels.
    const scale = screen.getPrimaryDisplay().scaleFactor;
    const { x, y } = splash.getBounds();
    const lines = [
      `x=${Math.round(x * scale)}`,
      `y=${Math.round(y * scale)}`,
      `slowAfterMs=${SLOW_AFTER_MS}`,
      ...frames.map((name) => `frame.${name}=${name}.png`),
    ];
    await writeFile(join(folder, 'overlay.txt'), lines.map((line) => `${line}\n`).join(''));
    await rm(shownMark(folder), { force: true });
    return true;
  } catch (error) {
    log(`overlay setup failed, applying without it: ${(error as Error).message}`);
    return false;
  }
}

/** Waits until the tool's pictures cover the splash, or the time is up. */
export async function overlayShown(folder: string): Promise<void> {
  const deadline = performance.now() + OVERLAY_SHOWN_TIMEOUT_MS;
  while (!existsSync(shownMark(folder))) {
    if (performance.now() > deadline) {
      log('overlay did not report on screen in time; quitting anyway');
      return;
    }
    await sleep(40);
  }
}
