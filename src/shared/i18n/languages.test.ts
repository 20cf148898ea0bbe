/*
 * Checks how locale codes map to interface languages and locale tags, and how sentences are
 * joined.
 */
import { expect, test } from 'vitest';
import { joinSentences, uiLanguageForLocale, uiLocaleTag } from './languages';

// Only the part before the first `-` or `_` counts, in lower case. `undefined` becomes the string
// "undefined", which matches no language.
test.each([
  ['pt-PT', 'pt-BR'],
  ['zh-Hant-TW', 'zh'],
  ['es_419', 'es'],
  ['JA', 'ja'],
  ['en-GB', null],
  ['fr-FR', null],
  ['', null],
  [undefined, null],
])('the interface language for the locale "%s" is %s', (locale, language) => {
  expect(uiLanguageForLocale(locale)).toBe(language);
});

test('an unknown language is formatted like English', () => {
  expect(['es', 'fr'].map(uiLocaleTag)).toEqual(['es', 'en-US']);
});

test('sentences are joined with a space only if the language uses one', () => {
  expect(joinSentences('en', 'One.', 'Two.')).toBe('One. Two.');
  expect(joinSentences('zh', '一。', '二。')).toBe('一。二。');
  // An empty sentence adds no space, so the result has no leading blank.
  expect(joinSentences('en', '', 'Two.')).toBe('Two.');
});
