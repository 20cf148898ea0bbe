import { expect, test, vi } from 'vitest';
import { formatDay, formatPlaytime } from './Facts';

vi.mock('../link/kez', () => import('../link/testKez'));

const MINUTE = 60_000;

test.each([
  [0, '-'],
  [MINUTE - 1, '59s'],
  [59 * MINUTE, '59m'],
  [60 * MINUTE, '1h'],
  [61 * MINUTE, '1h 1m'],
])('%i ms of playing are shown as %s', (ms, text) => {
  expect(formatPlaytime(ms)).toBe(text);
});

test('a date shows the same day in every time zone', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  expect(formatDay('2025-03-01')).toBe('Mar 1, 2025');
  expect(formatDay('2025-03-01T20:00:00Z')).toBe('Mar 1, 2025');
  expect([formatDay(null), formatDay('soon')]).toEqual(['-', '-']);
  vi.unstubAllEnvs();
});
