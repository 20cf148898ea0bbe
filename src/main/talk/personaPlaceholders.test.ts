import { expect, test } from 'vitest';
import { fillPersonaPlaceholders } from './personaPlaceholders';

test.each([
  ['{{user}} waves', 'The player waves'],
  ['Hi {{ USER }}', 'Hi the player'],
  ['"{{char}} is here"', '"This character is here"'],
  ['It rains.  ({{user}} left)', 'It rains.  (The player left)'],
  ['one, {{user}}\n - {{char}}', 'one, the player\n - This character'],
  ['{{users}} {user}', '{{users}} {user}'],
])('without names, the placeholders in %j give %j', (text, filled) => {
  expect(fillPersonaPlaceholders(text, { userName: ' ' })).toBe(filled);
});

test('names with special characters are inserted unchanged', () => {
  const names = { userName: ' $& ', charName: 'Juk' };
  expect(fillPersonaPlaceholders('{{user}} met {{char}}', names)).toBe('$& met Juk');
});
