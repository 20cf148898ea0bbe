import { expect, test } from 'vitest';
import { extract } from './useDominantColor';

const opaque = ([r = 0, g = 0, b = 0, alpha = 255]: readonly number[]) => [r, g, b, alpha];

test.each([
  [
    'a strong colour wins over more of a faint one',
    [
      [0, 0, 200],
      [90, 80, 80],
      [90, 80, 80],
    ],
    'rgb(0 0 230)',
  ],
  [
    'a faint colour is better than none',
    [
      [90, 75, 75],
      [128, 128, 128],
    ],
    'rgb(230 80 80)',
  ],
  [
    'grey pixels are ignored',
    [
      [128, 128, 128],
      [0, 0, 0],
      [255, 255, 255],
    ],
    null,
  ],
  ['transparent pixels are ignored', [[255, 0, 0, 0]], null],
])('%s', (_, pixels, color) => {
  expect(extract(pixels.flatMap(opaque))).toBe(color);
});
