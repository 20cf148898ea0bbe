/*
 * Tests the notices state through its real file: each test writes raw text, calls the store and
 * reads the JSON back.
 */
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { markStartupPopupShown, wasPopupShown } from './store';

freshUserData();

const stored = () => JSON.parse(readFileSync(paths.noticesStatePath(), 'utf8'));

test('a shown popup is stored, and the rest of the file stays', async () => {
  const notice = { id: 'n', title: 'New', body: '', date: '' };
  // The list is already full at 500 ids, so adding "a" and "b" must push out `old-0` and `old-1`.
  // The second "a" must push out nothing.
  const old = Array.from({ length: 500 }, (_, i) => `old-${i}`);
  // The notice with an extra key loses that key, its duplicate goes, and the one without a title
  // is dropped.
  const text = JSON.stringify({
    notices: [{ ...notice, colour: 'red' }, notice, { id: 'broken' }],
    readIds: ['n', 7, '', 'n'],
    popupShownIds: old,
  });
  writeFileSync(paths.noticesStatePath(), text);
  await Promise.all(['a', 'b', 'a'].map(markStartupPopupShown));
  expect(stored()).toEqual({
    version: 1,
    notices: [notice],
    announcedIds: [],
    readIds: ['n'],
    popupShownIds: [...old.slice(2), 'a', 'b'],
  });
  expect(await wasPopupShown('a')).toBe(true);
});

test('a damaged file is replaced, but an unreadable one stays', async () => {
  writeFileSync(paths.noticesStatePath(), '{"popupShownIds": ["a"');
  await markStartupPopupShown('b');
  expect(stored().popupShownIds).toEqual(['b']);

  // A folder in place of the file makes reading fail with an error that doesn't mean "missing".
  // The store must pass it on instead of starting from an empty state.
  rmSync(paths.noticesStatePath());
  mkdirSync(paths.noticesStatePath());
  await expect(wasPopupShown('b')).rejects.toThrow('EISDIR');
  await expect(markStartupPopupShown('c')).rejects.toThrow('EISDIR');
});
