import { expect, test } from 'vitest';
import { CodedError, codeOf } from './codedError';

/** Returns an error as it reaches a page. */
const crossed = (error: Error) =>
  new Error(`Error invoking remote method 'a:b': ${error.name}: ${error.message}`);

test.each([
  [new CodedError('CHAT_ABORTED'), 'CHAT_ABORTED'],
  [new CodedError('GAME_NOT_INSTALLED', 'no such\nfolder'), 'GAME_NOT_INSTALLED'],
  [new CodedError('MODEL_REFUSED', 'not here', { about: 'Qwen (Alibaba)' }), 'MODEL_REFUSED'],
  [Object.assign(new Error('ENOENT: no such file'), { code: 'ENOENT' }), 'ENOENT'],
  [new Error('Everyone: pick another name.'), undefined],
])('%s keeps its code on its way to a page', (error, code) => {
  expect(codeOf(error)).toBe(code);
  expect(codeOf(crossed(error))).toBe(code);
});

test.each([undefined, null, 'text', { code: 20, message: 'aborted' }])('no code: %j', (thrown) => {
  expect(codeOf(thrown)).toBeUndefined();
});
