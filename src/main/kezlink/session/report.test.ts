/*
 * Checks which analytics events a room's report sends, and with which properties. Each test plays
 * the part of the host by calling the report's methods while a fake clock advances, then reads the
 * calls of the mocked `capture`. The last table tests the parsing of reattach reasons directly,
 * without a report.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { capture } from '../../telemetry/analytics';
import type { FromHost } from '../pipe';
import { reattachCause } from './buckets';
import type { Heartbeat } from './health';
import { RoomReport } from './report';

// Vitest moves this above the imports, so the report also gets the mocked `capture`.
vi.mock('../../telemetry/analytics');

type Message<T extends FromHost['type']> = Extract<FromHost, { type: T }>;

const beat = (over: Partial<Heartbeat> = {}): Heartbeat => ({
  type: 'heartbeat',
  fps: 30,
  frames: 0,
  effectiveFps: 28,
  cpu: 4,
  ramMB: 204,
  covered: false,
  paused: false,
  attached: true,
  ...over,
});
const attached: Message<'attached'> = {
  type: 'attached',
  reattach: false,
  reason: 'initial',
  layout: 'raised',
  method: 'x',
  attachMs: 12.4,
};
const frame: Message<'first-frame'> = {
  type: 'first-frame',
  sinceStartMs: 1,
  verified: true,
  hidden: false,
  covered: false,
  paused: false,
  reasons: [],
};

let report: RoomReport;
beforeEach(() => {
  // The fake clock must come first, because the report reads the time and starts its timers in the
  // constructor.
  vi.useFakeTimers();
  vi.mocked(capture).mockClear();
  report = new RoomReport('mira', false);
});
afterEach(() => {
  // End the report before the real timers return, so that its fake ones are cleared by the clock
  // that made them. This tracks one more `kezlink_ended`, which `mockClear` removes before the
  // next test.
  report.end('user_stop');
  vi.useRealTimers();
});

const tracked = (event: string) =>
  vi.mocked(capture).mock.calls.flatMap(([name, props]) => (name === event ? [props] : []));
/**
 * The clock moves before each heartbeat, so that every one closes an interval of 1 s, too short to
 * count as a miss.
 */
const beatFor = (seconds: number, one = beat()) => {
  for (let second = 0; second < seconds; second++) {
    vi.advanceTimersByTime(1000);
    report.beat(one);
  }
};

test('a room that becomes visible late is first tracked as not shown', () => {
  report.noteHello();
  report.attach(attached);
  report.draw({ ...frame, covered: true });
  // This reaches the deadline exactly, so the report gives up before the room is uncovered.
  vi.advanceTimersByTime(20_000);
  report.cover(false, false);
  report.cover(true, false);
  report.cover(false, false);
  expect(tracked('kezlink_started')).toMatchObject([{ layout: 'raised', attach_ms: 12 }]);
  expect(tracked('kezlink_not_shown')).toMatchObject([
    { reason: 'wallpaper_occluded_at_start', waited_ms: 20_000, attach_mode: 'progman' },
  ]);
  expect(tracked('kezlink_shown')).toMatchObject([
    { first_frame_ms: 20_000, late: true, covered_at_start: true },
  ]);
});

test.each([
  ['no_hello', () => {}],
  ['no_attach', () => report.noteHello()],
  ['attach_failed', () => report.fail('no_window', true)],
  ['no_frame', () => report.attach(attached)],
])('a room that never shows is tracked with the missing step: %s', (reason, come) => {
  come();
  vi.advanceTimersByTime(20_000);
  expect(tracked('kezlink_not_shown')).toMatchObject([{ reason }]);
});

// An interval belongs to the state at its start. The first covered heartbeat therefore still ends
// a visible second: 10 s visible and 9 s covered. The minute after the restart doesn't count, and
// the gap of 12 s counts as 5 s visible. That makes 15 of 24 s, or 62.5 %.
test('tracks how the room ran, without the time when no host was running', () => {
  report.beat(beat());
  beatFor(9);
  beatFor(10, beat({ covered: true }));
  report.restart();
  vi.advanceTimersByTime(60_000);
  report.beat(beat());
  vi.advanceTimersByTime(12_000);
  report.beat(beat());
  report.count('clicks');
  report.count('Not-a-key');
  report.end('user_stop');
  expect(tracked('kezlink_ended')).toMatchObject([
    {
      reason: 'user_stop',
      attached: false,
      shown: false,
      restarts: 1,
      clicks: 1,
      visible_pct: 62.5,
      covered_pct: 37.5,
      heartbeat_misses: 1,
      fps_p50: 28,
      cpu_avg: 4,
      mem_mb_max: 200,
      mem_bucket: '150_300',
    },
  ]);
  expect(tracked('kezlink_ended')[0]).not.toHaveProperty('Not-a-key');
});

// The hang is noted before the restart, so the detail stays `host_hung` instead of becoming a
// crash.
test('a failure is tracked once, and replaced hosts at most three times', () => {
  report.attach(attached);
  for (let time = 0; time < 5; time++) {
    report.hang();
    report.restart();
    report.attach(attached);
  }
  expect(tracked('kezlink_attach_failed')).toMatchObject([{ failure_class: 'host_hung' }]);
  expect(tracked('kezlink_reattached')).toHaveLength(3);
  expect(tracked('kezlink_reattached')[0]).toMatchObject({
    cause: 'host_restart',
    detail: 'host_hung',
  });
});

// The first case has two faults, of which the more serious one wins, and the delay after the
// trigger's name is ignored. In the third, the prefix decides, although the rest names a closed
// window.
test.each([
  ['validate:displayChange+1500:no-workerw+size-mismatch', 'display_change', 'workerw_lost'],
  ['validate:timer:level', 'periodic_check', 'level_drift'],
  ['shell-lost:window-closed', 'explorer_restart', 'shell_lost'],
  ['own-window-gone', 'window_lost', 'window_gone'],
  ['initial', 'other', 'other'],
])('the reason "%s" is tracked as %s: %s', (reason, cause, detail) => {
  expect(reattachCause(reason)).toEqual({ cause, detail });
});
