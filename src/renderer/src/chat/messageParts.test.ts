import { expect, test } from 'vitest';
import { withoutMarks } from './messageParts';

test.each([
  ['run it **once**, *please*', 'run it once, please'],
  ['`go` or www.kez.example', 'go or www.kez.example'],
  ['Try:\n\n```js\nrun()\n```\n', 'Try:\nrun()\n'],
  ['2 * 3 * 4', '2 * 3 * 4'],
])('%j is quoted without its formatting', (text, words) => {
  expect(withoutMarks(text)).toBe(words);
});
