/*
 * Checks that fingerprints ignore the variable parts of an error, that frames lose their folder,
 * and that any thrown value gets a name and a message.
 */
import { expect, test } from 'vitest';
import { errorFingerprint, errorParts, topFrame } from './fingerprint';

const stack = (folder: string) => `Error: x
    at open (${folder}/main.js:12:7)
    at ${folder}/main.js:3:1
    at node:internal/process:9`;

test('errors from one place share a fingerprint, whatever they quote', () => {
  const print = (message: string, folder: string) =>
    errorFingerprint({ name: 'Error', message, stack: stack(folder) });
  const one = print('no "a" in 0123456789 after 5 ms', '/home/ann/kez');
  expect(one).toMatch(/^[0-9a-f]{12}$/);
  expect(print('no "b c" in abcdef0123 after 17 ms', 'C:\\Kez')).toBe(one);
  expect(print('yes "a" in 0123456789 after 5 ms', '/home/ann/kez')).not.toBe(one);
});

test('a frame names its file, never the folder', () => {
  expect(topFrame(stack('/home/ann'))).toBe('main.js:12:7');
  // "at" counts only at the start of a line, so this message isn't taken for a frame.
  expect(topFrame('Error: at lunch\nno frame')).toBeNull();
});

test.each([
  ['boom', 'StringError', 'boom'],
  [7, 'NonError', '7'],
  [undefined, 'NonError', 'undefined'],
  [{ name: 'Odd', a: 1 }, 'Odd', '{"name":"Odd","a":1}'],
])('the thrown value %j gets a name and a message', (thrown, name, message) => {
  expect(errorParts(thrown)).toEqual({ name, message, stack: '' });
});
