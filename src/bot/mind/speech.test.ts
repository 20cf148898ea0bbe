import { expect, test } from 'vitest';
import { toLine } from './speech';

test.each([
  ['sure, on my way.', 'sure, on my way'],
  ['Mira: *waves* hey 👋', 'hey'],
  ['(nods) **ok**', 'ok'],
  ['（点头）好的', '好的'],
  ['(silence)', ''],
  ['* fetch wood: done', ''],
  ['[happy] look!', 'look!'],
])('%j is said in a game as %j', (written, line) => {
  expect(toLine(written, { name: 'Mira Vale', punctuation: 'casual' })).toBe(line);
});
