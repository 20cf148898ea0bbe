/*
 * Checks that particle fields are reproducible, stay near their area, survive long pauses and
 * respect the count limits.
 */
import { expect, test } from 'vitest';
import type { Box } from '#shared/rooms/manifest';
import { PARTICLE_KINDS } from '#shared/rooms/names';
import { createField, fitCounts, particleCount, settle, stepField } from './particles';

const AREA: Box = [100, 50, 600, 500];

test('the same key creates the same particles, which stay in their area', () => {
  for (const kind of PARTICLE_KINDS) {
    const [one, other] = [1, 2].map(() => settle(createField({ kind }, AREA, `view:${kind}`)));
    expect(one).toEqual(other);
    const [left, top, width, height] = AREA;
    for (const { x, y, size, age, life } of one?.particles ?? []) {
      const margin = 2 * (size * 3 + 4);
      expect(x).toBeGreaterThanOrEqual(left - margin);
      expect(x).toBeLessThanOrEqual(left + width + margin);
      expect(y).toBeGreaterThanOrEqual(top - height - margin);
      expect(y).toBeLessThanOrEqual(top + height + margin);
      expect(age).toBeLessThan(life);
    }
  }
});

test('after a pause, particles move only a little', () => {
  const field = createField({ kind: 'snow' }, AREA, 'a');
  // `stepField` changes the field in place, so the comparison needs a deep copy.
  const before = structuredClone(field);
  stepField(field, 0);
  expect(field).toEqual(before);
  // 60,000 ms is cut to 50, so both fields take the same step.
  stepField(field, 60_000);
  stepField(before, 50);
  expect(field).toEqual(before);
});

test('limits the number of particles in a scene', () => {
  const large: Box = [0, 0, 2560, 1440];
  // 90 per million pixels would give about 332, so the maximum of 140 applies.
  expect(particleCount({ kind: 'rain' }, large)).toBe(140);
  expect(particleCount({ kind: 'dust', density: 0.01 }, [0, 0, 10, 10])).toBe(1);
  // The sum is 308, so 140 becomes floor(140 × 160 / 308) = 72.
  expect(fitCounts([140, 120, 48])).toEqual([72, 62, 24]);
  expect(fitCounts([100, 60])).toEqual([100, 60]);
  // 30 / 6 is 5, which is raised to the minimum of 6 drops.
  expect(createField({ kind: 'rain', glass: true }, AREA, 'a', 30).drops).toHaveLength(6);
  expect(createField({ kind: 'rain' }, AREA, 'a').drops).toHaveLength(0);
});
