import { expect, test } from 'vitest';
import { unlessAborted } from './unlessAborted';

test('work that fails after the abort causes no unhandled rejection', async () => {
  const signal = AbortSignal.abort(new Error('over'));
  // An unhandled rejection would fail this test run.
  await expect(unlessAborted(Promise.reject(new Error('late')), signal)).rejects.toThrow('over');
});
