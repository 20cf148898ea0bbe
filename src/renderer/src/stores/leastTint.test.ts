import { expect, test, vi } from 'vitest';
import { leastTint } from './leastTint';

vi.mock('../link/kez', () => import('../link/testKez'));

const white = [255, 255, 255];
const black = [0, 0, 0];
const picture = (...colors: number[][]) => colors.flatMap((color) => [...color, 255]);

test('a background picture is tinted only as much as readable text needs', () => {
  expect(leastTint(picture(white), white, black)).toBe(0);
  const dark = leastTint(picture(black), white, black);
  expect(dark).toBeGreaterThan(40);
  expect(dark).toBeLessThan(60);
  expect(leastTint(picture(white), black, white)).toBeGreaterThan(40);
  // A few stars in a night sky need no tint.
  const night = [...Array(19).fill(black), white];
  expect(leastTint(picture(...night), black, white)).toBe(0);
  expect(leastTint([], white, black)).toBe(0);
});
