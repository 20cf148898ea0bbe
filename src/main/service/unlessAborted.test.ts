import { expect, test } from 'vitest';
import { unlessAborted } from './unlessAborted';

test('work that begins too late may fail unheard', async () => {
  const signal = AbortSignal.abort(new Error('over'));
  // A rejection that nobody handles would fail this run.
  await expect(unlessAborted(Promise.reject(new Error('late')), signal)).rejects.toThrow('over');
});
