import { chromium } from 'playwright-core';
import sharp from 'sharp';
import { findProgram } from '../platform/browser-shell/browser';
import { startKit } from './driver/kit';

// Takes a picture of the chess board: `npx tsx dev/photoChess.ts photo FILE WIDTH HEIGHT`.

const [view, file = '', width, height] = process.argv.slice(2);
const kit = await startKit('chess.html');
const browser = await chromium.launch({ executablePath: findProgram(), args: ['--no-sandbox'] });
try {
  const size = { width: Number(width), height: Number(height) };
  const page = await browser.newPage({ viewport: size, deviceScaleFactor: 2 });
  page.setDefaultTimeout(120_000);
  await page.goto(`${kit.url}?${view}`);
  await page.locator('body[data-ready]').waitFor();
  await sharp(await page.screenshot())
    .resize(size)
    .webp({ quality: 84 })
    .toFile(file);
} finally {
  await browser.close();
  await kit.close();
}
