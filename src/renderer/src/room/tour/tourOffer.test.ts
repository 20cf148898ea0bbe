import { expect, test, vi } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { afterNotNow, parseTourRecord, pickTourCompanion, tourDecision } from './tourOffer';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const HOUR = 3_600_000;
const now = 1000 * HOUR;

test('offers the tour only at a good time, and twice at most', () => {
  const decide = (record: object, more: object = {}) =>
    tourDecision(parseTourRecord(JSON.stringify(record)), {
      now,
      isKnown: false,
      hasCompanion: true,
      ...more,
    });
  expect([
    decide({}),
    decide({ onboardedAt: now - 23 * HOUR }),
    decide({ onboardedAt: now - 24 * HOUR }),
    decide({ offers: 1, snoozedUntil: now + 1 }),
    decide({ offers: 1, snoozedUntil: now }),
    decide({ offers: 2 }),
    decide({ done: true }),
    decide({ done: 'yes' }),
    decide({}, { isKnown: true }),
    decide({}, { hasCompanion: false }),
  ]).toEqual([
    'existing',
    'later',
    'new',
    'later',
    'existing',
    'never',
    'never',
    'existing',
    'never',
    'later',
  ]);
});

test('"not now" postpones the tour for three days, and the second time for good', () => {
  expect(afterNotNow({ offers: 1 }, now)).toEqual({ offers: 1, snoozedUntil: now + 72 * HOUR });
  expect(afterNotNow({ offers: 2, snoozedUntil: now }, now)).toEqual({ offers: 2, done: true });
});

test('a damaged record of the tour counts as a new one', () => {
  expect(['{', null, '[]', '{"offers":"2"}'].map(parseTourRecord)).toEqual(
    Array(4).fill({ offers: 0 }),
  );
  expect(parseTourRecord('{"offers":42.4,"snoozedUntil":null}')).toEqual({ offers: 9 });
});

test('the tour is about the companion talked to last, otherwise about the guide', () => {
  const juk = { id: DEFAULT_CHARACTER_UUIDS.juk };
  const old = { id: 'old', last_chatted: '2026-01-01T00:00:00Z' };
  const late = { id: 'late', last_chatted: '2026-02-01T00:00:00Z' };
  expect(pickTourCompanion([juk, old, late])).toBe('late');
  expect(pickTourCompanion([{ id: 'other' }, juk])).toBe(juk.id);
  expect(pickTourCompanion([])).toBeNull();
});
