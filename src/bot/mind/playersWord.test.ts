import { expect, test } from 'vitest';
import { PlayersWord } from './playersWord';

test.each([
  ['yes', true],
  ['yes he can have two', true],
  ['hm, ok then', true],
  ['fine', true],
  ['Mira, sure', true],
  ['да пусть берёт', true],
  ['claro que puede', true],
  ['好的', true],
  ['nice evening', false],
  ['yesterday was better', false],
  ['yes?', false],
  ['no, never', false],
])('her question counts if the player answers "%s": %s', (answer, counts) => {
  const word = new PlayersWord('Mira');
  word.noteQuestion('may Kim have an apple?');
  word.hear(answer, `Sam: ${answer}`);
  const question = counts ? ['* You asked: "may Kim have an apple?"'] : [];
  expect(word.lines).toEqual([...question, `Sam: ${answer}`]);
});
