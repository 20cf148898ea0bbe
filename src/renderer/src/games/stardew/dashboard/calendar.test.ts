import { expect, test } from 'vitest';
import { dayProgress, formatGold, formatTime, seasonOf, weatherOf, weekdayOf } from './calendar';

test('shows valid values even if the game reports invalid ones', () => {
  expect([500, 600, 1600, 2600, Number.NaN].map(dayProgress)).toEqual([0, 0, 0.5, 1, 0]);
  expect([0, 8, 28, Number.NaN].map(weekdayOf)).toEqual(['Mon.', 'Mon.', 'Sun.', 'Mon.']);
  expect([1_234_567, -5, Number.NaN].map(formatGold)).toEqual(['1,234,567g', '0g', '0g']);
  expect([weatherOf('Storm'), weatherOf('fog'), seasonOf('FALL'), seasonOf(undefined)]).toEqual([
    'storm',
    'sunny',
    'fall',
    'spring',
  ]);
});

test.each([
  ['en-US', 2550, /^1:50\sam$/],
  ['ru', 1330, /^13:30$/],
])('shows the time as people write it: %s', (locale, time, words) => {
  expect(formatTime(time, locale)).toMatch(words);
});
