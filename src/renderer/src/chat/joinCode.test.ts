import { expect, test } from 'vitest';
import type { ShownMessage } from './chatStore';
import { joinCode } from './joinCode';

const row = (text: string, role: ShownMessage['role'] = 'companion'): ShownMessage => ({
  id: text,
  role,
  text,
  ts: 0,
});

test.each([
  [
    ['so:', '```js', 'if (a) {', '  b();', '}', '```', 'like that'],
    ['so:', '```js\nif (a) {\n  b();\n}\n```', 'like that'],
  ],
  [['```', 'still coming'], ['```\nstill coming\n```']],
  [['wait', '```js'], ['wait']],
  [
    ['```js\nall()\n```', 'at once'],
    ['```js\nall()\n```', 'at once'],
  ],
])('joins the lines of code in %j', (lines, shown) => {
  expect(joinCode(lines.map((line) => row(line))).map(({ text }) => text)).toEqual(shown);
});

test('an unfinished code block ends where the user writes', () => {
  const rows = ['```', 'a()'].map((line) => row(line));
  expect(joinCode([...rows, row('go on', 'user'), row('sorry')])).toHaveLength(3);
});
