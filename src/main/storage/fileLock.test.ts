import { expect, test } from 'vitest';
import { withFileLock } from './fileLock';

test('jobs of one path run one by one, even after a failure, and other paths don’t wait', async () => {
  const events: string[] = [];
  const job = (name: string, until?: Promise<void>) => async () => {
    events.push(`${name} begins`);
    await until;
    events.push(`${name} ends`);
    return name;
  };
  let finish = () => {};
  const isOtherDone = new Promise<void>((resolve) => {
    finish = resolve;
  });

  const results = await Promise.allSettled([
    withFileLock('a', async () => {
      await job('first', isOtherDone)();
      throw new Error('first failed');
    }),
    withFileLock('a', () => {
      throw new Error('second failed at once');
    }),
    withFileLock('a', job('third')),
    withFileLock('b', job('other')).finally(finish),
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
