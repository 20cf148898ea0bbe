import { type CharacterSheet, rollFields, sheetOf } from 'lorewright';
import { expect, test } from 'vitest';
import {
  buildDescription,
  buildPersonaBlurb,
  condense,
  speciesTag,
  withStory,
} from './descriptions';

const rolled = sheetOf(rollFields({ gender: 'female', dynamic: 'caretaker' }));
const mira = (fields: Partial<CharacterSheet>): CharacterSheet => ({
  ...rolled,
  name: 'Mira',
  ...fields,
});
const toned = (tone: string) => ({ personality: { ...rolled.personality, tone } });

test.each([
  [{ card_line: 'Mira — a wandering bard.' }, 'Mira, a wandering bard.'],
  [{ card_line: 'mira, who sings.' }, 'Mira, who sings.'],
  [{ name: 'Liv', card_line: 'lives in a lighthouse' }, 'Liv, lives in a lighthouse.'],
  [{ card_line: 'A bard who – now and then – sings' }, 'Mira, a bard who, now and then, sings.'],
  [{ card_line: '', background: 'human', ...toned('Quiet, and kind') }, 'Mira, a quiet human.'],
  [{ card_line: '', background: 'human', ...toned('Mira is gentle') }, 'Mira, a human.'],
])('%j is described as "%s"', (fields, description) => {
  expect(buildDescription(mira(fields))).toBe(description);
});

test.each([
  ['Mira is a fox spirit with nine tails', 'fox spirit'],
  ['the last of an old and very long line of river people', 'spirit'],
])('the species "%s" appears on the card as %s', (species_detail, tag) => {
  expect(speciesTag(mira({ background: 'spirit', species_detail }))).toBe(tag);
});

test('a text is cut after whole sentences', () => {
  expect(condense('Hi there. How are', 2, 100)).toBe('Hi there.');
  expect(condense('One.  Two! Three?', 2, 100)).toBe('One. Two!');
  expect(condense('She takes the 7.40 ferry. It sinks.', 1, 100)).toBe('She takes the 7.40 ferry.');
  expect(condense('He said "no." Twice.', 1, 100)).toBe('He said "no."');
  expect(condense('她叫Mira. 她看守灯塔。「你好！」她说。', 2, 100)).toBe('她叫Mira. 她看守灯塔。');
  expect(condense('no end', 1, 4)).toBe('no e…');
});

test('the persona text contains all known traits, and skips missing ones', () => {
  const blurb = buildPersonaBlurb(
    mira({ age: 30, age_note: null, species_detail: '', background: 'human', player_dynamic: ' ' }),
  );
  expect(blurb).toMatch(/^Mira, human, age 30\.\nTone: /);
  expect(blurb).not.toContain('With the player');
  expect(blurb.split('\n').at(-1)).toMatch(/^Backstory: .+[.!?]$/);
});

test('a persona gets the story that a small model has left out', () => {
  const backstory =
    'Mira is a diver in Accra. She fetched a cash box out of the harbour, and quarrels with an eel called Portugal.';
  const sheet = mira({ backstory });
  const kept =
    'You are Mira. You once fetched a cash box from a harbour. Your enemy: Portugal, an eel.';
  expect(withStory(kept, sheet)).toBe(kept);
  expect(withStory('You are Mira, a calm diver.', sheet)).toContain(backstory);
});
