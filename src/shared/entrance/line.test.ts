import { expect, test } from 'vitest';
import { desktopLineFace } from './line';

test.each([
  ['Sure.', 'smirk', { emotion: 'happy', face: 'smirk' }],
  ['I love it!', 'thinking', { emotion: null, face: 'thinking' }],
  ['This is embarrassing.', null, { emotion: 'shy', face: 'embarrassed' }],
  ['This is embarrassing.', 'No Face', { emotion: 'shy', face: 'embarrassed' }],
  ['It rains.', undefined, { emotion: null, face: null }],
])('picks the face for the line "%s" with the tag "%s"', (text, tag, looks) => {
  expect(desktopLineFace(text, tag)).toEqual(looks);
});
