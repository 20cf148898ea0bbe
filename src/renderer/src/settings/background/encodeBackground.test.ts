import { expect, test } from 'vitest';
import { fitBackground } from './encodeBackground';

test.each([
  [6000, 3000, 1, 2560, 1280],
  [6000, 3000, 0.45, 1152, 576],
  [10, 10, 1, 10, 10],
  [1, 5000, 0.45, 1, 1152],
])('a picture of %d × %d at scale %d is drawn at %d × %d', (width, height, scale, ...drawn) => {
  expect(Object.values(fitBackground({ width, height }, scale))).toEqual(drawn);
});
