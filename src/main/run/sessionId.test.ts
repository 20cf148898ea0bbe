/*
 * Checks the layout, time prefix and uniqueness of the ids.
 */
import { expect, test } from 'vitest';
import { uuidv7 } from './sessionId';

// Negative times count as 0, fractions are dropped, and 2 ** 48 + 1 wraps around to 1.
test.each([
  [0, '00000000-0000'],
  [-5, '00000000-0000'],
  [1_700_000_000_000.9, '018bcfe5-6800'],
  [2 ** 48 + 1, '00000000-0001'],
])('the identifier for time %d begins with %s', (now, start) => {
  const id = uuidv7(now);
  expect(id).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-7[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  expect(id.slice(0, 13)).toBe(start);
  expect(uuidv7(now)).not.toBe(id);
});
