import { expect, test } from 'vitest';
import { setActiveScope } from '../profile/scope';
import { companionLanguageFor } from './chatLanguage';

const ME = '11111111-1111-4111-8111-111111111111';
const SOMEBODY = '22222222-2222-4222-8222-222222222222';

test.each([
  ['my own', { owner: ME }, { language: 'ja', adopted: false }],
  ['one made while signed out', {}, { language: 'ja', adopted: false }],
  ['somebody else’s', { owner: SOMEBODY }, { language: 'pt', adopted: true }],
  ['a built-in one', { is_default: true }, { language: 'pt', adopted: false }],
])('a companion speaks the right language: %s', (_, companion, expected) => {
  setActiveScope(ME);
  const character = { is_default: false, metadata: { language: 'ja' }, ...companion };
  expect(companionLanguageFor(character, { ui_language: 'pt-BR' })).toEqual(expected);
});
