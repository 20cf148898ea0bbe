/*
 * Checks the plain calculations behind the dashboard without rendering it. The tables concentrate
 * on the edges: values outside a gauge's range, temperatures on each side of a limit, and item
 * counts that just fill or overflow a row.
 */
import { expect, test, vi } from 'vitest';
import { meterPct } from '../../dashboard/meter';
import { seasonOf, segmentsOf } from '../clock';
import { hardshipOf } from './Clock';
import { slotCount } from './Inventory';

vi.mock('../../../link/kez', () => import('../../../link/testKez'));

test.each([
  [34, 100, 34],
  [180, 150, 100],
  [-1, 150, 0],
  [50, 0, 0],
  [Number.NaN, 150, 0],
])('%d of %d fills %i percent of a gauge', (value, max, percent) => {
  expect(meterPct(value, max)).toBe(percent);
});

test.each([
  [0, 'Freezing'],
  [9.9, 'Cold'],
  [10, null],
  [60, null],
  [60.5, 'Hot'],
  [70, 'Overheating'],
])('at %d degrees, the dashboard warns of: %s', (temperature, hardship) => {
  expect(hardshipOf(temperature)).toBe(hardship);
});

// The first row proves that case is ignored, and the last that an unknown season gets autumn's
// split.
test.each([
  ['WINTER', 5, 5, 6],
  ['spring', 5, 8, 3],
  ['summer', 11, 2, 3],
  ['monsoon', 8, 4, 4],
])('a day in %s has %i parts of light, %i of dusk and %i of night', (season, ...parts) => {
  const [day = 0, dusk = 0, night = 0] = parts;
  expect(segmentsOf(seasonOf(season))).toEqual([
    ...Array(day).fill('day'),
    ...Array(dusk).fill('dusk'),
    ...Array(night).fill('night'),
  ]);
});

test.each([
  [0, 15],
  [15, 15],
  [16, 30],
  [31, 45],
])('%i items are shown in %i slots', (items, slots) => {
  expect(slotCount(items)).toBe(slots);
});
