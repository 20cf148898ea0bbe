import { expect, test } from 'vitest';
import { readDescription } from './reading';

test.each([
  [
    'A 62-year-old woman with long silver hair in a braid, green eyes and dark brown skin, wearing a red coat and round glasses.',
    {
      age: 62,
      gender: 'female',
      hair: { worn: 'plaits', colour: 'silver' },
      eyes: 'green',
      skin: 0.85,
      clothes: { kind: 'blazer', colour: '#D9554A' },
      glasses: 'round',
    },
  ],
  [
    'solo, 1boy, male focus. A bearded man in his forties, bald, in a blue jumper. A single character in a medium shot with a softly blurred background. Their expression, pose and body language convey: wry and blunt.',
    {
      age: 46,
      gender: 'male',
      hair: { worn: 'bald' },
      beard: 'full',
      clothes: { kind: 'turtleneck', colour: '#86B2F7' },
      mood: 'smirk',
    },
  ],
  ['A young beastkin with fox ears. Beastkin: smooth human skin.', { age: 24, ears: 'fox' }],
  [
    'A fox spirit who looks like a 24-year-old woman, with russet fox ears. In the background: a bear, laughing',
    { age: 24, ears: 'fox', mood: undefined, animal: undefined },
  ],
  [
    'A character portrait of Moose. A stuffed museum moose who has seen it all.',
    { animal: 'moose' },
  ],
  ['Mia. A dog trainer with a cat.', { animal: undefined }],
  ['', {}],
])('reads a person’s looks from "%s"', (text, looks) => {
  expect(readDescription(text)).toMatchObject(looks);
});
