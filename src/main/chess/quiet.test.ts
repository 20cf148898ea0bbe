import { expect, test, vi } from 'vitest';
import { Quiet } from './quiet';

test('she tells a dreamy user that it is their move, and lets a board that was left open rest', () => {
  vi.useFakeTimers();
  const said: string[] = [];
  const quiet: Quiet = new Quiet((kind) => {
    said.push(kind);
    quiet.noteUnasked(kind);
    quiet.break('her');
    quiet.await(true);
  });
  quiet.beginTurn();
  quiet.await(true);
  vi.advanceTimersByTime(19_000);
  expect(said).toEqual([]);
  vi.advanceTimersByTime(8 * 60 * 60_000);
  expect(said).toEqual(['nudge', 'idle', 'idle']);

  quiet.break('player');
  quiet.beginTurn();
  quiet.await(false);
  vi.advanceTimersByTime(8 * 60 * 60_000);
  expect(said.length).toBeGreaterThan(4);
  vi.useRealTimers();
});
