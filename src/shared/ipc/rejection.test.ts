import { expect, test } from 'vitest';
import { errorMessageOf, stripIpcWrapper, unwrapIpcRejection } from './rejection';

const wrapper = (channel: string) => `Error invoking remote method '${channel}': `;

test.each([
  [`${wrapper('chat:send')}Error: ACCOUNT_SWITCHING`, 'ACCOUNT_SWITCHING'],
  [`${wrapper('a:b')}Error: ${wrapper('c:d')}Error: ACCOUNT_SWITCHING`, 'ACCOUNT_SWITCHING'],
  [`${wrapper('a:b')}ZodError: too long`, 'too long'],
  [`${wrapper('a:b')}TypeError: x is undefined`, 'TypeError: x is undefined'],
  [`${wrapper('voice:tts')}Error: VOICE_TTS_FAILED: no audio`, 'VOICE_TTS_FAILED: no audio'],
  [wrapper('a:b'), ''],
  [' An Error: inside ', 'An Error: inside'],
])('removes the wrapper from the error message %j', (message, clean) => {
  expect(stripIpcWrapper(message)).toBe(clean);
});

test.each([
  [undefined, ''],
  ['text', 'text'],
  [{ message: 'text' }, 'text'],
  [{ message: null }, ''],
  [{ message: 5 }, '5'],
  [{}, ''],
  [0, '0'],
])('finds the message of %j', (thrown, message) => {
  expect(errorMessageOf(thrown)).toBe(message);
});

test('cleans the message of the error itself, unless the error is frozen', () => {
  const error = new Error(`${wrapper('a:b')}Error: CODE`);
  expect(unwrapIpcRejection(error)).toBe(error);
  expect(error.message).toBe('CODE');
  expect(unwrapIpcRejection(Object.freeze(new Error('Error: CODE'))).message).toBe('CODE');
  expect(unwrapIpcRejection('Error: CODE')).toEqual(new Error('CODE'));
});
