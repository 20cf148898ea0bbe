import { expect, test } from 'vitest';
import { gazeAt, keepInside, resizeAt, rowSize } from './geometry';

const SCREEN = { x: 0, y: 0, width: 1000, height: 600 };

test('the row has room for two companions of the usual size', () => {
  expect(rowSize(2, { width: 76, height: 76 })).toEqual({ width: 190, height: 92 });
});

test('a window outside the display is moved back inside', () => {
  const lost = { x: -4000, y: 900, width: 190, height: 92 };
  expect(keepInside(lost, SCREEN)).toEqual({ x: 0, y: 508, width: 190, height: 92 });
  expect(keepInside({ ...lost, width: 3000 }, SCREEN)).toMatchObject({ x: 0, width: 1000 });
});

test.each([
  ['tl', { x: 100, y: 100 }],
  ['br', { x: 50, y: 80 }],
  ['center', { x: 75, y: 90 }],
] as const)('a larger size keeps %s in place', (anchor, place) => {
  const before = { x: 100, y: 100, width: 100, height: 100 };
  const size = { width: 150, height: 120 };
  expect(resizeAt(before, size, anchor)).toEqual({ ...place, ...size });
});

test('the companion looks towards the pointer, and upward distance counts more', () => {
  const window = { x: 450, y: 250, width: 100, height: 100 };
  expect(gazeAt({ x: 750, y: 150 }, window, SCREEN)).toEqual({ x: 0.5, y: 0.5 });
});
