import { join } from 'node:path';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { cutOut } from './cutOut';
import type { Pixels } from './pixels';

type Rgba = readonly [number, number, number, number?];
const WALL: Rgba = [60, 90, 160];
const HAIR: Rgba = [120, 60, 30];

/** A round head and shoulders in front of the background that `behind` returns. */
function portrait(behind: (x: number, y: number) => Rgba, side = 120): Pixels {
  const data = new Uint8ClampedArray(4 * side * side);
  for (let pixel = 0; pixel < side * side; pixel++) {
    const [x, y] = [(pixel % side) / side, Math.floor(pixel / side) / side];
    const isFigure =
      Math.hypot((x - 0.5) / 0.26, (y - 0.42) / 0.3) < 1 ||
      Math.hypot((x - 0.5) / 0.4, (y - 1) / 0.3) < 1;
    const [red, green, blue, alpha = 255] = isFigure ? HAIR : behind(x, y);
    data.set([red, green, blue, alpha], 4 * pixel);
  }
  return { data, width: side, height: side };
}

/** Returns a pixel's opacity. `x` and `y` are from 0 to 1. */
const alphaAt = ({ data, width, height }: Pixels, x: number, y: number) =>
  data[4 * (Math.round(y * height) * width + Math.round(x * width)) + 3];

const noisy = (x: number, y: number): Rgba => [
  (x * 977 * (1 + y * 31)) % 255,
  (y * 1979) % 255,
  ((x + y) * 733) % 255,
];

test.each([
  ['a plain wall', () => WALL],
  [
    'a wall in a thin frame',
    (x: number, y: number) => (Math.min(x, y, 1 - x) < 0.01 ? [250, 250, 250] : WALL),
  ],
  ['nothing', () => [0, 0, 0, 0]],
] as [string, () => Rgba][])('cuts out a portrait in front of %s', (_, behind) => {
  const picture = portrait(behind);
  expect(cutOut(picture)).toBe('key');
  expect([alphaAt(picture, 0.1, 0.1), alphaAt(picture, 0.9, 0.4)]).toEqual([0, 0]);
  expect([alphaAt(picture, 0.5, 0.4), alphaAt(picture, 0.5, 0.95)]).toEqual([255, 255]);
});

const books = (x: number): Rgba => (Math.floor(x * 8) % 2 ? [200, 200, 60] : [60, 160, 90]);

test.each([
  ['a shelf of books', 'vignette', (x: number) => books(x)],
  [
    'a picture on a plain wall',
    'key',
    (x: number, y: number) => (x > 0.7 && x < 0.9 && y < 0.5 && y > 0.1 ? books(x) : WALL),
  ],
] as [string, string, (x: number, y: number) => Rgba][])(
  'separates the companion from %s',
  (_, method, behind) => {
    const picture = portrait(behind);
    expect(cutOut(picture)).toBe(method);
    const beside = [alphaAt(picture, 0.82, 0.3), alphaAt(picture, 0.18, 0.4)];
    expect(beside).toEqual([0, 0]);
    expect([alphaAt(picture, 0.5, 0.15), alphaAt(picture, 0.3, 0.42)]).toEqual([255, 255]);
  },
);

test('keeps a collar in the colours of the background', () => {
  const picture = portrait(books);
  const { data, width, height } = picture;
  for (let pixel = 0; pixel < width * height; pixel++) {
    const [x, y] = [(pixel % width) / width, Math.floor(pixel / width) / height];
    const isCollar = Math.abs(x - 0.5) < 0.17 && y > 0.72 && y < 0.82;
    const [red, green, blue] = books(x);
    if (isCollar) data.set([red, green, blue, 255], 4 * pixel);
  }
  cutOut(picture);
  expect([alphaAt(picture, 0.36, 0.76), alphaAt(picture, 0.64, 0.76)]).toEqual([255, 255]);
});

/** Hair in lighter and darker strands. */
const strands = (x: number): Rgba => (Math.floor(x * 40) % 3 ? HAIR : [84, 40, 22]);

test.each([
  ['a ponytail', 0.14],
  ['a ponytail that the edge cuts off', 0.06],
])('keeps %s', (_, middle) => {
  const isTail = (x: number, y: number) => Math.hypot((x - middle) / 0.12, (y - 0.36) / 0.22) < 1;
  const isTie = (x: number, y: number) => x < 0.27 && x > 0.16 && Math.abs(y - 0.3) < 0.04;
  const picture = portrait((x, y) => (isTail(x, y) || isTie(x, y) ? [84, 40, 22] : books(y)));
  cutOut(picture);
  expect([alphaAt(picture, middle, 0.36), alphaAt(picture, 0.9, 0.36)]).toEqual([255, 0]);
});

test('keeps dark hair between dark curtains', () => {
  const DARK: Rgba = [30, 25, 25];
  const picture = portrait((x) => (x < 0.1 || x > 0.9 ? DARK : [235, 235, 230]));
  const { data, width, height } = picture;
  for (let pixel = 0; pixel < width * height; pixel++) {
    const [x, y] = [(pixel % width) / width, Math.floor(pixel / width) / height];
    const isFace = Math.hypot((x - 0.5) / 0.18, (y - 0.46) / 0.24) < 1;
    const isHair = Math.hypot((x - 0.5) / 0.27, (y - 0.42) / 0.32) < 1;
    if (isFace || isHair) data.set(isFace ? [240, 200, 170] : [30, 25, 25], 4 * pixel);
  }
  cutOut(picture);
  expect([alphaAt(picture, 0.3, 0.42), alphaAt(picture, 0.7, 0.42)]).toEqual([255, 255]);
});

test('takes away shelves in the colour of the hair', () => {
  const isShelf = (y: number) => [0.2, 0.3, 0.4].some((shelf) => Math.abs(y - shelf) < 0.008);
  const picture = portrait((x, y) => (isShelf(y) ? [168, 84, 42] : books(x)), 400);
  cutOut(picture);
  expect([alphaAt(picture, 0.05, 0.3), alphaAt(picture, 0.95, 0.3)]).toEqual([0, 0]);
});

test('keeps the hair of a face that fills the picture', () => {
  const picture = portrait((x, y) => (x > 0.58 && y < 0.12 ? WALL : strands(x)));
  const { data, width, height } = picture;
  for (let pixel = 0; pixel < width * height; pixel++) {
    const [x, y] = [(pixel % width) / width, Math.floor(pixel / width) / height];
    const isFace = Math.hypot((x - 0.5) / 0.28, (y - 0.6) / 0.34) < 1;
    if (isFace) data.set([240, 200, 170, 255], 4 * pixel);
  }
  cutOut(picture);
  expect([alphaAt(picture, 0.5, 0.15), alphaAt(picture, 0.3, 0.25)]).toEqual([255, 255]);
});

test('keeps the hair of a drawing that is cropped at the hair', async () => {
  const sample = join(import.meta.dirname, '../../../../public/img/art/chibi-female.png');
  const { data, info } = await sharp(sample)
    .extract({ left: 30, top: 40, width: 300, height: 440 })
    .resize(150)
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  const picture = { ...info, data: new Uint8ClampedArray(data) };
  cutOut(picture);
  expect([alphaAt(picture, 0.3, 0.2), alphaAt(picture, 0.7, 0.2)]).toEqual([255, 255]);
});

test('keeps the black hair of a close-up on a black wall', () => {
  const skin = [200, 150, 120];
  const black = [20, 18, 16];
  const picture = portrait(() => WALL);
  for (let pixel = 0; pixel < 120 * 120; pixel++) {
    const [x, y] = [(pixel % 120) / 120, Math.floor(pixel / 120) / 120];
    const isFace = Math.hypot((x - 0.56) / 0.38, (y - 0.55) / 0.45) < 1;
    picture.data.set(isFace ? skin : black, 4 * pixel);
  }
  cutOut(picture);
  expect([0.3, 0.5, 0.8].map((x) => alphaAt(picture, x, 0.08))).toEqual([255, 255, 255]);
});

test('takes away a wall in nearly the colour of the hair', () => {
  const picture = portrait((x, y) => {
    if (Math.hypot((x - 0.5) / 0.31, (y - 0.45) / 0.39) < 1) return HAIR;
    return x > 0.86 && y < 0.5 ? books(x) : [143, 79, 47];
  });
  cutOut(picture);
  expect([alphaAt(picture, 0.3, 0.12), alphaAt(picture, 0.7, 0.12)]).toEqual([0, 0]);
  expect(alphaAt(picture, 0.5, 0.15)).toBe(255);
});

test('keeps only head and shoulders if the background is busy or the picture tiny', () => {
  for (const picture of [portrait(noisy), portrait(() => WALL, 6)]) {
    expect(cutOut(picture)).toBe('vignette');
    expect([alphaAt(picture, 0, 0), alphaAt(picture, 0.5, 0.5)]).toEqual([0, 255]);
  }
});
