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

test('only the first end of a transition is reported', () => {
  const gate = new TransitionGate({ expectedMs: 2400, onAdvance });
  gate.finish('transition');
  gate.finish('skip');
  vi.advanceTimersByTime(60_000);
  expect(reported).toEqual(['transition']);
});

test('a transition that never ends times out, unless it was cancelled', () => {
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
])(
  'in a window hidden for $shownAfter ms, a transition times out after $over ms',
  ({ shownAfter, over }) => {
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
  },
);

test('without animations, a transition ends at once', () => {
  new TransitionGate({ expectedMs: 2400, instant: 'reduced_motion', onAdvance });
  expect(reported).toEqual(['reduced_motion']);
});

test.each<[AdvanceKind[], AdvanceKind]>([
  [['transition'], 'transition'],
  [['transition', 'watchdog'], 'watchdog'],
  [['watchdog', 'reduced_motion'], 'reduced_motion'],
  [['reduced_motion', 'skip'], 'skip'],
])('%j is summarised as "%s"', (kinds, kind) => {
  expect(summarizeAdvance(kinds)).toBe(kind);
});
