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
  ['ок', true],
  ['Окей, пусть берёт', true],
  ['ладно', true],
  ['bueno', true],
  ['tudo bem, pode', true],
  ['perché no', true],
  ['没关系，给他', true],
  ['構わないよ', true],
  ['ладно тебе врать', false],
  ['bueno no sé', false],
  ['около дома', false],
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

test.each([
  ['gotta go', true],
  ['ok, bye Mira!', true],
  ["I'm off to bed, good night", true],
  ['мне пора', true],
  ['tenho que ir', true],
  ['adios', true],
  ['またね', true],
  ['先下了', true],
  ['我睡了', true],
  ['そろそろ落ちるね', true],
  ['ну пока, Мира', true],
  ['пока Mira', true],
  ['vou sair', true],
  ['hasta la próxima', true],
  ['buona notte', true],
  ['nice evening', false],
  ['I need a quiver', false],
  ['leave the wood there', false],
  ["don't leave now", false],
  ['we have to go to the mine', false],
  ['пока нет', false],
  ['подожди пока', false],
  ['пока я строю, собери дерево', false],
  ['别下线', false],
])('"%s" is a goodbye of the player: %s', (line, isFarewell) => {
  const word = new PlayersWord('Mira');
  word.hear(line, `Sam: ${line}`);
  expect(word.isFarewell).toBe(isFarewell);
});
