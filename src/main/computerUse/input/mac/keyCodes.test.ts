/*
 * Checks that `KEY_CODES` names exactly the keys in `HELPER_KEYS` and gives no two of them the
 * same code.
 */
import { expect, test } from 'vitest';
import { HELPER_KEYS } from '../../keys';
import { KEY_CODES } from './keyCodes';

test('every key has its own key code on a Mac', () => {
  expect(new Set(Object.keys(KEY_CODES))).toEqual(HELPER_KEYS);
  expect(new Set(Object.values(KEY_CODES)).size).toBe(HELPER_KEYS.size);
});
