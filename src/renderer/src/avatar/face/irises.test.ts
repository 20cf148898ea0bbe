/*
 * Checks the interpolation of iris shifts, including looks beyond the marks and missing entries.
 */
import { expect, test } from 'vitest';
import { layerOffset } from './irises';

test('moves an iris smoothly between the offsets of its layer', () => {
  const axes = { x: [-1, 0, 1], y: [-1, 1] };
  const d = [
    [
      [-8, -4],
      [0, -4],
      [8, -4],
    ],
    [[-8, 4], null, [8, 4]],
  ] as const;
  const at = (x: number, y: number) => layerOffset(axes, d, { x, y });
  expect(at(-1, -1)).toEqual([-8, -4]);
  // Halfway between the shifts 0 and 8.
  expect(at(0.5, -1)).toEqual([4, -4]);
  expect(at(1, 0)).toEqual([8, 0]);
  expect(at(5, 5)).toEqual([8, 4]);
  // The entry here is null, which counts as no shift.
  expect(at(0, 1)).toEqual([0, 0]);
});
