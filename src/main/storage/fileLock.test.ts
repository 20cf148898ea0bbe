import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { withFileLock } from './fileLock';

test('jobs of one path run one by one, even after a failure, and other paths don’t wait', async () => {
  const events: string[] = [];
  const job = (name: string, ms: number) => async () => {
    events.push(`${name} begins`);
    await sleep(ms);
    events.push(`${name} ends`);
    return name;
  };

  const results = await Promise.allSettled([
    withFileLock('a', async () => {
      await job('first', 20)();
      throw new Error('first failed');
    }),
    withFileLock('a', () => {
      throw new Error('second failed at once');
    }),
    withFileLock('a', job('third', 0)),
    withFileLock('b', job('other', 0)),
  ]);

  expect(results.map((r) => (r.status === 'fulfilled' ? r.value : r.reason.message))).toEqual([
    'first failed',
    'second failed at once',
    'third',
    'other',
  ]);
  expect(events).toEqual([
    'first begins',
    'other begins',
    'other ends',
    'first ends',
    'third begins',
    'third ends',
  ]);
});
