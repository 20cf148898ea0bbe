import { expect, test } from 'vitest';
import { sleepSync } from './pause';
import { settlesWithin } from './settlesWithin';

test('an answer that arrives while the computer stands still is in time', async () => {
  // Reading it takes a few turns of the event loop, and timers run before them.
  const read = async () => {
    for (let turn = 0; turn < 5; turn++) await new Promise((resolve) => setImmediate(resolve));
  };
  const isInTime = settlesWithin(read(), 200);
  sleepSync(250);
  expect(await isInTime).toBe(true);
});
