import { expect, test } from 'vitest';
import { HELPER_COPY } from '#shared/i18n/mainTexts';
import { buildPlan, estimateInstallSeconds } from './plan';

test.each([
  [[], 100],
  [[5, 2000], 100],
  [[40, 50], 45],
  [[100, 200, 400, 500], 300],
  [[60, 70], 65],
])('the estimate after installations of %j seconds is %i', (history, estimate) => {
  expect(estimateInstallSeconds(history)).toBe(estimate);
});

test('the bar always moves forward, and never reaches the end by itself', () => {
  for (const start of [0, 0.4]) {
    const { curve } = buildPlan(100, HELPER_COPY.en, start, 'en');
    const shares = curve.map(([, share]) => share);
    expect(curve[0]).toEqual([0, start]);
    expect(curve.at(-1)?.[0]).toBe(400);
    expect(shares.at(-1)).toBeCloseTo(0.97, 2);
    expect(shares).toEqual(shares.toSorted((a, b) => a - b));
  }
});

test('the status text depends on the remaining time', () => {
  const { status } = buildPlan(100, HELPER_COPY.en, 0, 'en');
  expect(status).toEqual([
    [0, 'About 2 minutes left'],
    [11, 'About a minute left'],
    [56, 'Less than a minute left'],
    [89, 'A few seconds left'],
    [101, 'Almost done'],
    [126, 'Taking a little longer than usual'],
  ]);
});
