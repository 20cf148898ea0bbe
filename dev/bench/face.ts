import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { Program } from '../driver/program';
import type { Contender } from './compare';
import { timeAtRest } from './timeAtRest';

const PACKS = join(import.meta.dirname, '../../resources/facepacks');
const FRAMES = 120;

/**
 * Opens a window with a face of 500 × 700 pixels, which looks around and speaks only on request.
 */
async function faceWindow(folder: string): Promise<{ program: Program; page: Page }> {
  const program = await Program.start(folder, { env: { KEZ_FACEPACK_DIR: PACKS } });
  await program.page.evaluate('kez.facepackOpenPreview()');
  const page = await program.window('?facepack');
  await page.locator('canvas[data-renderer=webgl]').evaluate((canvas) => {
    Object.assign(canvas.parentElement?.style ?? {}, { width: '500px', height: '700px' });
  });
  return { program, page };
}

/** Returns the average time between frames. */
const interval = (page: Page) =>
  page.evaluate(async (frames) => {
    const begin = await new Promise<number>(requestAnimationFrame);
    let now = begin;
    for (let i = 0; i < frames; i++) now = await new Promise<number>(requestAnimationFrame);
    return (now - begin) / frames;
  }, FRAMES);

export async function talkingFace(folder: string): Promise<Contender> {
  const { program, page } = await faceWindow(folder);
  await page.getByRole('switch', { name: 'Speaks' }).click();
  return { measure: () => interval(page), end: () => program.end() };
}

/** A WebGL canvas of the same size that is only cleared. */
export async function emptyLoop(folder: string): Promise<Contender> {
  const { program, page } = await faceWindow(folder);
  await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 500, height: 700 });
    document.body.replaceChildren(canvas);
    const gl = canvas.getContext('webgl2');
    void (async () => {
      for (;;) {
        gl?.clear(gl.COLOR_BUFFER_BIT);
        await new Promise(requestAnimationFrame);
      }
    })();
  });
  return { measure: () => interval(page), end: () => program.end() };
}

/** A face with reduced motion. */
export async function restingFace(folder: string): Promise<Contender> {
  const { program, page } = await faceWindow(folder);
  await page.getByRole('switch', { name: 'Looks around' }).click();
  await page.locator('canvas[data-renderer="2d"]').waitFor();
  // Remove the preview's readout, which isn't part of the face.
  await page.locator('output').evaluate((readout) => readout.remove());
  return { measure: () => timeAtRest(page), end: () => program.end() };
}

/** A picture of the face that moves up and down, and changes as often as the face blinks. */
export async function stillPicture(folder: string): Promise<Contender> {
  const { program, page } = await faceWindow(folder);
  await page.getByRole('switch', { name: 'Looks around' }).click();
  await page.locator('canvas[data-renderer="2d"]').evaluate((face: HTMLCanvasElement) => {
    const still = Object.assign(document.createElement('canvas'), { width: 500, height: 700 });
    const brush = still.getContext('2d');
    brush?.drawImage(face, 0, 0);
    document.body.replaceChildren(still);
    let at = 0;
    setInterval(() => {
      still.style.transform = `translateY(${Math.abs((at++ % 6) - 3)}px)`;
    }, 3400 / 6);
    setInterval(() => {
      for (const ms of [0, 40, 100, 140]) {
        setTimeout(() => brush?.fillRect(200, 300, 100, 40), ms);
      }
    }, 4250);
  });
  return { measure: () => timeAtRest(page), end: () => program.end() };
}
