import { expect, test } from 'vitest';
import { unlessAborted } from './unlessAborted';

test('work that begins too late may fail unheard', async () => {
  const signal = AbortSignal.abort(new Error('over'));
  // An unhandled rejection would fail this test run.
  await expect(unlessAborted(Promise.reject(new Error('late')), signal)).rejects.toThrow('over');
});
