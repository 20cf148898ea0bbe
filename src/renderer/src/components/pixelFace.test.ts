import { expect, test } from 'vitest';
import { fnv1a } from '#shared/fnv1a';
import { generatePixelGrid, pickPalette } from './pixelFace';

test('a seed always gives the same pattern', () => {
  expect(fnv1a('abc')).toBe(0x1a47e90b);
  const grid = generatePixelGrid('abc', pickPalette('abc', 'dark'));
  const mirrored = (...half: string[]) => [...half, ...half.toReversed()];
  expect(grid[1]).toEqual(
    mirrored('#3D2818', '#3D2818', '#8B5A2B', '#FFE0B0', '#3D2818', '#FFE0B0'),
  );
  expect(grid[3]).toEqual(
    mirrored('#3D2818', '#FFE0B0', '#3D2818', '#D69A60', '#0E0E0E', '#FFE0B0'),
  );
  expect(grid[7]).toEqual(
    mirrored('#3D2818', '#FFE0B0', '#8B5A2B', '#3D2818', '#3D2818', '#8B5A2B'),
  );
});
