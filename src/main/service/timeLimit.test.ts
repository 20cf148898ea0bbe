import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { timeLimit } from './timeLimit';

test('a time limit works even if only a combined signal refers to it', async () => {
  setFlagsFromString('--expose-gc');
  const collectGarbage = runInNewContext('gc');
  const either = AbortSignal.any([new AbortController().signal, timeLimit(100)]);
  const isOver = () => {
    collectGarbage();
    return either.aborted;
  };
  await expect.poll(isOver, { interval: 10 }).toBe(true);
});
