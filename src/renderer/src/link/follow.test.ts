import { expect, test } from 'vitest';
import { follow } from './follow';

test('an answer that arrives after a newer push is ignored', async () => {
  const taken: string[] = [];
  let push = (_: string) => {};
  const subscribe = (listener: typeof push) => {
    push = listener;
    return () => {};
  };
  const ask = async () => 'old';
  follow(subscribe, ask, (state) => taken.push(state));
  push('new');
  await ask();
  expect(taken).toEqual(['new']);
  follow(subscribe, ask, (state) => taken.push(state));
  await ask();
  expect(taken).toEqual(['new', 'old']);
});
