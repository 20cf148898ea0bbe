import { expect, test, vi } from 'vitest';
import { orderResult } from './orderResult';

test.each([
  ['had already been carried out', { ok: true }, 'done'],
  ['was cancelled', { ok: false }, 'interrupted'],
  ['gets no answer', undefined, 'interrupted'],
])('if an order %s when she is interrupted, it counts as %3$s', async (_when, answer, outcome) => {
  vi.useFakeTimers();
  const run = new AbortController();
  const result = new Promise<{ ok: boolean }>((resolve) => {
    run.signal.addEventListener('abort', () => {
      // The game may just be saving.
      if (answer) setTimeout(resolve, 3000, answer);
    });
  });
  const end = orderResult(result, run.signal).then(
    () => 'done',
    () => 'interrupted',
  );
  run.abort();
  await vi.runAllTimersAsync();
  vi.useRealTimers();
  expect(await end).toBe(outcome);
});
