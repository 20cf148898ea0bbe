import { expect, test } from 'vitest';
import { withCount } from './count';

test.each([
  [{ item: 'log', count: 3 }, 'log', 3],
  [{ item: 'log', amount: '12' }, 'log', 12],
  [{ item: 'log', quantity: 'a dozen' }, 'log', 12],
  [{ item: 'log', count: 'all of them' }, 'log', undefined],
  [{ item: 'log', count: 'none' }, 'log', undefined],
  [{ item: 'log', count: -1 }, 'log', undefined],
  [{ item: '10 logs' }, 'logs', 10],
  [{ item: '10 logs', count: 'all' }, 'logs', undefined],
  [{}, undefined, undefined],
])('%j means %s, %s times', (input, item, count) => {
  expect(withCount(input)).toMatchObject({ item, count });
});
