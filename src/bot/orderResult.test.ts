import { expect, test } from 'vitest';
import { orderResult } from './orderResult';

test.each([
  ['had already been carried out', { ok: true }, 'done'],
  ['was cancelled', { ok: false }, 'interrupted'],
  ['gets no answer', undefined, 'interrupted'],
])('if an order %s when she is interrupted, it counts as %3$s', async (_when, answer, outcome) => {
  const run = new AbortController();
  const result = new Promise<{ ok: boolean }>((resolve) => {
    run.signal.addEventListener('abort', () => {
      if (answer) setImmediate(resolve, answer);
    });
  });
  const end = orderResult(result, run.signal).then(
    () => 'done',
    () => 'interrupted',
  );
  run.abort();
  expect(await end).toBe(outcome);
});
