import { expect, test } from 'vitest';
import { PARTS, withoutMarks } from './messageParts';

test.each([
  ['run it **once**, *please*', 'run it once, please'],
  ['`go` or www.kez.example', 'go or www.kez.example'],
  ['Try:\n\n```js\nrun()\n```\n', 'Try:\nrun()\n'],
  ['2 * 3 * 4', '2 * 3 * 4'],
  ['2*x*3, 2*х*3, é*ù*à', '2*x*3, 2*х*3, é*ù*à'],
  ['这*真的*很**重要**！', '这真的很重要！'],
  ['それは*本当*だよ', 'それは本当だよ'],
  ['Это *правда*.', 'Это правда.'],
])('%j is quoted without its formatting', (text, words) => {
  expect(withoutMarks(text)).toBe(words);
});

test.each([
  ['see https://kez.example/a, then go', 'https://kez.example/a'],
  ['это https://ru.kez.example/wiki/Ёлка.', 'https://ru.kez.example/wiki/Ёлка'],
  ['https://youtu.be/abc。面白いよ', 'https://youtu.be/abc'],
  ['「https://ja.kez.example/wiki/猫」だよ', 'https://ja.kez.example/wiki/猫'],
  ['https://b23.tv/abc，很好笑', 'https://b23.tv/abc'],
  ['“https://b23.tv/abc”很好笑', 'https://b23.tv/abc'],
  ['《https://b23.tv/abc》～', 'https://b23.tv/abc'],
  ['(see https://kez.example/wiki/Mercury_(planet))', 'https://kez.example/wiki/Mercury_(planet)'],
  ['[so](https://kez.example/a_(b)/c).', 'https://kez.example/a_(b)/c'],
  ['（www.kez.example）看看', 'www.kez.example'],
  ['olha https://kez.example/ação!', 'https://kez.example/ação'],
  ['¿https://kez.example/año?', 'https://kez.example/año'],
  ['guarda https://kez.example/città…', 'https://kez.example/città'],
])('finds the link in "%s"', (text, link) => {
  expect([...text.matchAll(PARTS)].map((part) => part[3])).toEqual([link]);
});
