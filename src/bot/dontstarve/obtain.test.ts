import { expect, test } from 'vitest';
import { obtain } from './obtain';
import type { Survivor } from './survivor';

test.each([
  [0, 3],
  [1, 3],
  [2, 1],
])('with %i ropes in her bag, she makes as many as it takes to have %i', async (before, count) => {
  let ropes = before;
  const survivor = {
    sight: { count: () => ropes },
    do: async () => {
      ropes++;
      return 'built rope';
    },
  };
  await obtain(survivor as unknown as Survivor, 'rope', count, new AbortController().signal);
  expect(ropes).toBe(Math.max(before, count));
});
