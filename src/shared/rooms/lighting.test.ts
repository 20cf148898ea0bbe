import { expect, test } from 'vitest';
import { setLighting } from './edits';
import {
  DEFAULT_LIGHTING,
  lightingBrightness,
  lightingBucket,
  lightingFilter,
  sanitizeLighting,
  warmthMatrix,
} from './lighting';
import { testState } from './testRoom';

const light = (change: object) => ({ ...DEFAULT_LIGHTING, ...change });

test('stores lighting only if it is valid and differs from the default', () => {
  expect(sanitizeLighting({ brightness: -2.5, dim: 99, warmth: 'hot' })).toEqual(
    light({ brightness: -2, dim: 85 }),
  );
  expect(sanitizeLighting(light({ character: true }))).toBeUndefined();
  const lit = setLighting(testState(), { character: true });
  expect(lit.lighting).toEqual(light({ character: true }));
  expect(setLighting(lit, DEFAULT_LIGHTING)).toEqual(testState());
});

test('turns light into a filter', () => {
  expect(lightingBrightness(light({ brightness: 50, dim: 85 }))).toBe(0.225);
  expect(warmthMatrix(50)).toEqual([
    1.11, 0, 0, 0, 0, 0, 1.015, 0, 0, 0, 0, 0, 0.85, 0, 0, 0, 0, 0, 1, 0,
  ]);
  expect(lightingFilter(light({ warmth: 20 }), 'url(#warm)')).toBe('url(#warm)');
  expect(lightingFilter(light({ warmth: 20 }))).toBeNull();
  expect(lightingFilter(light({ dim: 50, warmth: 20 }), 'url(#warm)')).toBe(
    'brightness(0.5) url(#warm)',
  );
  expect([25, -25, -15, -4].map(lightingBucket)).toEqual([30, -20, -10, 0]);
});
