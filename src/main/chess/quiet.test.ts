import { expect, test, vi } from 'vitest';
import { Quiet } from './quiet';

test('the companion reminds a slow user to move, and stays quiet at an abandoned board', () => {
  vi.useFakeTimers();
  const said: string[] = [];
  const quiet: Quiet = new Quiet((kind) => {
    said.push(kind);
    quiet.noteRemark(kind);
    quiet.noteActivity('her');
    quiet.schedule(true);
  });
  // Her engine took long.
  vi.advanceTimersByTime(45_000);
  quiet.beginTurn();
  quiet.schedule(true);
  vi.advanceTimersByTime(19_000);
  expect(said).toEqual([]);
  vi.advanceTimersByTime(8 * 60 * 60_000);
  expect(said).toEqual(['nudge', 'idle', 'idle']);

  quiet.noteActivity('player');
  quiet.beginTurn();
  quiet.schedule(false);
  vi.advanceTimersByTime(8 * 60 * 60_000);
  expect(said.length).toBeGreaterThan(4);
  vi.useRealTimers();
});

test('the reminder to move comes on time, even after silent replies', () => {
  vi.useFakeTimers();
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const asked: [kind: string, quiet: number][] = [];
  const quiet: Quiet = new Quiet((kind) => {
    asked.push([kind, Math.round(quiet.seconds)]);
    quiet.noteRemark(kind);
    quiet.schedule(false);
  });
  quiet.noteActivity('player');
  quiet.beginTurn();
  quiet.schedule(false);
  vi.advanceTimersByTime(8 * 60 * 60_000);
  expect(asked).toEqual([
    ['idle', 25],
    ['idle', 75],
    ['nudge', 120],
  ]);
  vi.restoreAllMocks();
  vi.useRealTimers();
});
