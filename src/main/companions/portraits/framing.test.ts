import sharp from 'sharp';
import { expect, test } from 'vitest';
import { parsePngIhdr, validatePortrait } from '../portraitCheck';
import { toCompliantPortraitPng } from './compliance';
import { computeCropWindow, zoomToCharacter } from './framing';

const picture = (figure: string, width = 800, height = 1200) =>
  sharp(
    Buffer.from(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="#cde"/>${figure}</svg>`,
    ),
  )
    .png()
    .toBuffer();

/** Returns a figure with enough edges to be found. */
const stripes = (x: number, y: number, width: number, height: number) =>
  Array.from(
    { length: Math.floor(height / 10) },
    (_, i) => `<rect x="${x}" y="${y + i * 10}" width="${width}" height="5" fill="#124"/>`,
  ).join('');

test('a picture is cropped to its figure', async () => {
  const { width, height } = parsePngIhdr(
    await zoomToCharacter(await picture(stripes(300, 400, 260, 400))),
  );
  expect(height).toBeGreaterThan(450);
  expect(height).toBeLessThan(650);
  expect(width / height).toBeCloseTo(4 / 7, 1);
});

test('an empty picture, or a file that isn’t a PNG, isn’t cropped', async () => {
  const empty = await picture('');
  expect(await zoomToCharacter(empty)).toBe(empty);
  const other = Buffer.from('no picture');
  expect(await zoomToCharacter(other)).toBe(other);
});

test('a standing figure is cropped to the upper half, with space above the head', () => {
  const standing = { left: 350, top: 100, width: 200, height: 1000 };
  const window = computeCropWindow(standing, 900, 1200);
  expect(window).toEqual({ left: 241, top: 41, width: 419, height: 733 });
});

test('a drawn picture is converted to a valid portrait', async () => {
  const large = await sharp(await picture(stripes(300, 400, 260, 400), 1400, 1800))
    .jpeg()
    .toBuffer();
  const stored = await toCompliantPortraitPng(large);
  expect(validatePortrait(stored)).toEqual({ format: 'png' });
  expect(await toCompliantPortraitPng(stored)).toBe(stored);
});
