// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { type AdvanceKind, summarizeAdvance, TransitionGate } from './transitionGate';

let visibility: DocumentVisibilityState;
let reported: AdvanceKind[];
const onAdvance = (by: AdvanceKind) => void reported.push(by);

beforeEach(() => {
  vi.useFakeTimers();
  visibility = 'visible';
  reported = [];
  vi.spyOn(document, 'visibilityState', 'get').mockImplementation(() => visibility);
  return () => vi.useRealTimers();
});

test('the first to end a motion is reported, once', () => {
  const gate = new TransitionGate({ expectedMs: 2400, onAdvance });
  gate.finish('transition');
  gate.finish('skip');
  vi.advanceTimersByTime(60_000);
  expect(reported).toEqual(['transition']);
});

test('a motion that never ends is over after its time, and a cancelled one never', () => {
  new TransitionGate({ expectedMs: 2400, onAdvance });
  new TransitionGate({ expectedMs: 2400, onAdvance }).cancel();
  vi.advanceTimersByTime(3899);
  expect(reported).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported).toEqual(['watchdog']);
});

test.each([
  { shownAfter: 5000, over: 8900 },
  { shownAfter: 30_000, over: 23_900 },
])('a window shown after $shownAfter ms misses nothing', ({ shownAfter, over }) => {
  visibility = 'hidden';
  new TransitionGate({ expectedMs: 2400, onAdvance });
  setTimeout(() => {
    visibility = 'visible';
    document.dispatchEvent(new Event('visibilitychange'));
  }, shownAfter);
  vi.advanceTimersByTime(over - 1);
  expect(reported).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported).toEqual(['watchdog']);
});

test('without motion all is over at once', () => {
  new TransitionGate({ expectedMs: 2400, instant: 'reduced_motion', onAdvance });
  expect(reported).toEqual(['reduced_motion']);
});

test.each<[AdvanceKind[], AdvanceKind]>([
  [['transition'], 'transition'],
  [['transition', 'watchdog'], 'watchdog'],
  [['watchdog', 'reduced_motion'], 'reduced_motion'],
  [['reduced_motion', 'skip'], 'skip'],
])('%j is remembered as "%s"', (kinds, kind) => {
  expect(summarizeAdvance(kinds)).toBe(kind);
});
