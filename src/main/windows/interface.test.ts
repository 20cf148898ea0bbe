import { expect, test } from 'vitest';
import { fileOf } from './interface';

test('no address leads to a file outside the interface', () => {
  const isServed = (path: string) => fileOf(`kez-page://interface/${path}`) !== undefined;
  expect(['index.html?overlay', 'assets/a%20b.js'].map(isServed)).toEqual([true, true]);
  expect(['..%2Fmain/index.js', 'assets/..%2F..%2F..%2Fsecret'].map(isServed)).toEqual([
    false,
    false,
  ]);
});
