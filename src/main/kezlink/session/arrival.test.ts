import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Arrival as ArrivalMessage, EntranceTrigger } from '#shared/entrance/arrival';
import { Arrival } from './arrival';
import { type LookStatus, lookStatusOf } from './lookStatus';

const READY: LookStatus = { isPending: false, settled: 'ready' };
const PENDING: LookStatus = { isPending: true, settled: 'unavailable' };
const SEEN = { played: true, reduced: false, kind: 'facepack' } as const;

let look: LookStatus | null;
let sent: ArrivalMessage[];
const report = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  report.mockReset();
  sent = [];
  look = READY;
});
afterEach(() => void vi.useRealTimers());

function arrival(trigger: EntranceTrigger): Arrival {
  const made = new Arrival(trigger, { look: () => look, send: (it) => sent.push(it), report });
  made.update();
  return made;
}
const modes = () => sent.map(({ mode }) => mode);

test('a returning companion appears at once, and a new one when the desktop is visible', () => {
  arrival('restore');
  arrival('first_link');
  const unseen = arrival('move_in');
  expect(modes()).toEqual(['show', 'show', 'hold']);
  unseen.arrive(SEEN);
  expect(report).not.toHaveBeenCalled();
  vi.advanceTimersByTime(12_000);
  expect(modes().at(-1)).toBe('enter');
});

test('a desktop counts as visible once it is no longer covered', () => {
  const her = arrival('switch');
  her.noteCovered(false);
  expect(modes()).toEqual(['hold']);
  her.noteCovered(true);
  her.noteCovered(false);
  expect(modes()).toEqual(['hold', 'enter']);
});

test('waits for the companion’s look, with a less prominent message after a long time', async () => {
  look = PENDING;
  const her = arrival('restore');
  const arrived = her.whenArrived();
  vi.advanceTimersByTime(240_000);
  look = READY;
  vi.advanceTimersByTime(2000);
  expect(sent).toEqual([
    { mode: 'wait', trigger: 'restore' },
    { mode: 'wait', trigger: 'restore', quiet: true },
    { mode: 'enter', trigger: 'restore' },
  ]);
  her.arrive(SEEN);
  expect(await arrived).toBe(true);
  expect(report.mock.calls).toMatchObject([
    [{ action: 'played', look: 'arrived', wait_ms: 242_000, timed_out: true, skipped: false }],
  ]);
  her.resend();
  expect(modes().at(-1)).toBe('show');
});

test('a click ends the wait for the companion’s look, but only once', () => {
  look = PENDING;
  const her = arrival('move_in');
  expect([her.skip(), her.skip()]).toEqual([true, false]);
  expect(modes()).toEqual(['wait', 'enter']);
  her.arrive({ ...SEEN, played: false });
  expect(report.mock.calls).toMatchObject([[{ action: 'still', look: 'skipped' }]]);
});

test('closing the room ends the wait for the companion', async () => {
  look = PENDING;
  const her = arrival('move_in');
  const arrived = her.whenArrived();
  vi.advanceTimersByTime(5000);
  her.end();
  expect(await arrived).toBe(false);
  expect(report.mock.calls).toMatchObject([[{ action: 'ended', look: 'waiting', wait_ms: 5000 }]]);
});

test('the companion also arrives if the page lets her in by itself', async () => {
  look = null;
  const her = arrival('move_in');
  her.arrive(SEEN);
  expect(await her.whenArrived()).toBe(true);
});

test.each([
  [{ state: 'idle' }, false, false, 'unavailable'],
  [{ state: 'preparing', stage: 'queued' }, false, true, 'unavailable'],
  [{ state: 'preparing', stage: 'unavailable' }, true, true, 'unavailable'],
  [{ state: 'ready', stage: 'requesting' }, true, false, 'ready'],
  [{ state: 'idle', stage: 'offline' }, false, false, 'offline'],
] as const)(
  'with the look %j (being made: %s), the companion is waited for: %s',
  (status, runs, pending, settled) => {
    expect(lookStatusOf(status, runs, false)).toEqual({ isPending: pending, settled });
    expect(lookStatusOf(status, runs, true)).toEqual({ isPending: false, settled: 'imported' });
  },
);
