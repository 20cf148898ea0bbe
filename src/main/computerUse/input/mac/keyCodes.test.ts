import { expect, test } from 'vitest';
import { HELPER_KEYS } from '../../keys';
import { KEY_CODES } from './keyCodes';

test('a Mac has a place of its own for each key', () => {
  expect(new Set(Object.keys(KEY_CODES))).toEqual(HELPER_KEYS);
  expect(new Set(Object.values(KEY_CODES)).size).toBe(HELPER_KEYS.size);
});
