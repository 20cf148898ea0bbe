/*
 * Checks the film's logic without rendering it: link logs go through the planner, the timetable,
 * the report and the picture, and the results are compared with fixed numbers. Most tests start
 * from `instantLog()`, whose timetable the first test spells out, so the times in later tests can
 * be looked up there. A change of pace therefore breaks several tests together.
 */
import { expect, test } from 'vitest';
import { captionInk, energyAt, introFrame, motionClock } from './introFrame';
import { beatAt, introTimes } from './introTimes';
import { emptyLog, instantLog, type LinkEvent, type LinkLog, recordLink } from './linkLog';
import { planLink } from './linkPlan';
import { linkReport } from './linkReport';
import { typedAt } from './typing';
import { worldNumber } from './world';

const seconds = (times: readonly number[]) => times.map((time) => time / 1000);
/**
 * Builds a log without a failure from the milliseconds at which its milestones were reached.
 */
const at = (times: LinkLog['at']): LinkLog => ({ at: times, failed: null });

test('shows every line even if the link is ready at once', () => {
  const plan = planLink(instantLog());
  expect(seconds(plan.lines)).toEqual([0.7, 2.7, 5.7, 11.7, 13.7, 15.4, 17.1, 18.8, 20.5]);
  // The last line starts at 20.5 s and is given 3.2 s before the success line.
  expect(plan.success).toBe(23_700);
  const { climax, after } = introTimes(plan, false);
  expect(climax).toEqual({ build: 21_000, peak: 22_000, dim: 22_050, fill: 23_200, calm: false });
  expect(after).toMatchObject({ lift: 28_100, clear: 30_900, linked: 31_500, end: 33_700 });
  // With reduced motion the climax is calm, and the film ends 800 ms earlier.
  expect(introTimes(plan, true)).toMatchObject({
    climax: { build: 20_900, dim: 20_900, fill: 22_500, calm: true },
    after: { end: 32_900 },
  });
});

// Logs are in milliseconds and `lines` in seconds. While a step is pending, further lines come at
// 30, 45 and 60 s. At 240 s a missing answer ends in a timeout, but a face that is merely late
// still leads to success. A failure at 100 ms is held back until 3.5 s, after the first line has
// had its time.
test.each([
  {
    what: 'a face that takes a minute to make',
    log: at({
      sent: 400,
      answered: 1500,
      running: 9000,
      baked: 52_000,
      installed: 55_000,
      host: 3000,
    }),
    lines: [0.7, 2.7, 5.7, 11.7, 30, 45, 52, 53.7, 55.4],
    success: 58_600,
    fail: null,
  },
  {
    what: 'no answer',
    log: at({ sent: 300, host: 2000 }),
    lines: [0.7, 2.7, 5.7],
    success: null,
    fail: { at: 240_000, failure: 'timeout' },
  },
  {
    what: 'a face that isn’t ready in time',
    log: at({ sent: 300, answered: 2000, running: 5000, host: 2000 }),
    lines: [0.7, 2.7, 5.7, 11.7, 30, 45, 60, 240, 241.7],
    success: 244_900,
    fail: null,
  },
  {
    what: 'a room that does not start',
    log: { at: {}, failed: { at: 100, failure: 'host' } } as const,
    lines: [0.7],
    success: null,
    fail: { at: 3500, failure: 'host' },
  },
  {
    what: 'a connection that breaks off',
    log: { at: { sent: 100, answered: 2000 }, failed: { at: 20_000, failure: 'offline' } } as const,
    lines: [0.7, 2.7, 5.7, 11.7],
    success: null,
    fail: { at: 20_000, failure: 'offline' },
  },
  {
    what: 'a failure after the link is complete',
    log: { ...instantLog(), failed: { at: 5, failure: 'error' } } as const,
    lines: [0.7, 2.7, 5.7, 11.7, 13.7, 15.4, 17.1, 18.8, 20.5],
    success: 23_700,
    fail: null,
  },
])('plans the lines for $what', ({ log, lines, success, fail }) => {
  const plan = planLink(log);
  expect(seconds(plan.lines)).toEqual(lines);
  // Each row expects either a success or a failure, and `null` for the other.
  expect(plan.success).toBe(success);
  expect(plan.fail).toEqual(fail);
});

test('keeps the first time of each event, and ignores events after a failure', () => {
  const events: LinkEvent[] = [
    { kind: 'milestone', milestone: 'sent' },
    { kind: 'milestone', milestone: 'sent' },
    { kind: 'failed', failure: 'http' },
    { kind: 'milestone', milestone: 'host' },
  ];
  // The events come at -50, 50, 150 and 250 ms. The first is stored as 0 because times before the
  // start are raised to it, the second is a repeat, and the last follows the failure.
  const log = events.reduce((log, event, i) => recordLink(log, event, i * 100 - 50), emptyLog());
  expect(log).toEqual({ at: { sent: 0 }, failed: { at: 150, failure: 'http' } });
});

test('a skip leads straight to the companion, unless the climax has begun', () => {
  const plan = planLink(instantLog());
  const skipped = introTimes(plan, false, 10_000);
  // The fourth line would start at 11.7 s, after the skip at 10 s, so three remain.
  expect(skipped.lines).toHaveLength(3);
  expect(skipped.climax).toMatchObject({ fill: 11_200, calm: true });
  expect(skipped.after).toMatchObject({ lift: 11_400, clear: 14_200, end: 17_000 });
  expect(introTimes(plan, true, 10_000).after?.end).toBe(16_600);
  expect(beatAt(skipped, 10_000)).toBe('link');
  // The climax builds from 21 s, so a skip at 21.5 s leaves the timetable as it was.
  expect(introTimes(plan, false, 21_500)).toEqual(introTimes(plan, false));
});

test('reports which step took longest', () => {
  const log = at({
    sent: 400,
    answered: 1500,
    running: 9000,
    baked: 52_000,
    installed: 55_000,
    host: 3000,
  });
  expect(linkReport(log, planLink(log), 58_700, 'success')).toMatchObject({
    outcome: 'success',
    total_ms: 58_700,
    lines_shown: 9,
    line_1_ms: 2000,
    line_9_ms: 3200,
    slowest: 'baked',
    slowest_ms: 43_000,
  });
  const late = at({ sent: 300, answered: 2000, running: 5000, host: 2000 });
  // The film goes on without the face at 240 s, so `handoff` is set at 245 s but not at 200 s.
  expect(linkReport(late, planLink(late), 245_000, 'success').handoff).toBe(1);
  expect(linkReport(late, planLink(late), 200_000, 'abandoned').handoff).toBeUndefined();
  // After 9 ms the first line, due at 700 ms, hasn't been shown, so there are no line durations.
  expect(linkReport(instantLog(), planLink(instantLog()), 9, 'abandoned')).toEqual({
    outcome: 'abandoned',
    total_ms: 9,
    lines_shown: 0,
    slowest: 'sent',
    slowest_ms: 0,
  });
});

test('types a line character by character, and animates the dots at its end', () => {
  // Typing begins after 300 ms, and a character fades in over 12 ms, so at 310 ms the first is at
  // 10/12.
  expect(typedAt('abc', 310)).toMatchObject({
    typed: '',
    fresh: 'a',
    freshIn: 10 / 12,
    rest: 'bc',
  });
  expect(typedAt('abc', 352).done).toBe(false);
  expect(typedAt('abc', 353)).toMatchObject({ typed: 'ab', fresh: 'c', done: true, dots: 0 });
  // The dots change every 400 ms and start again at one after three.
  const dots = [0, 400, 800, 1200].map((ms) => typedAt('a…', 340 + ms).dots);
  expect(dots).toEqual([1, 2, 3, 1]);
  // Three full stops of this kind count as dots to animate, while the single one in the next line
  // is ordinary text.
  expect(typedAt('a。。。', 2000)).toMatchObject({ dot: '。', rest: '' });
  expect(typedAt('Signal received.', 2000)).toMatchObject({ fresh: '.', dot: null, dots: 0 });
  expect(typedAt('a…', 0, true)).toMatchObject({ typed: 'a…', done: true, dots: 0 });
});

test('derives the number of a companion’s world from her id', () =>
  expect(worldNumber('abc')).toBe(920_331));

test('the light grows with the lines, and calms down at the end', () => {
  const times = introTimes(planLink(instantLog()), false);
  // At 1.9 s one line of nine has reached full strength, which gives 0.111. The fade starts at
  // 23.2 s and has taken away 0.4 by 28.1 s.
  const energy = [1900, 21_700, 23_200, 28_100, 33_000].map((t) => energyAt(times, t));
  expect(energy.map((it) => Number(it.toFixed(3)))).toEqual([0.111, 1, 1, 0.6, 0.6]);
  // At 1.9 s the first line has added 600 / 9 ms of energy, and 0.6 of that puts the clock 40 ms
  // ahead: 1.94 s.
  const clock = [1900, 23_200, 33_700].map((t) => Math.round(motionClock(times, t) / 10) / 100);
  expect(clock).toEqual([1.94, 31.21, 46.07]);
  const failed = introTimes(
    planLink({ at: { sent: 0 }, failed: { at: 9000, failure: 'http' } }),
    false,
  );
  // A failure takes away 65% of the light within 3 s. The three lines shown were already at full
  // strength by 9 s, so nothing else changes the ratio.
  expect(energyAt(failed, 12_000)).toBeCloseTo(0.35 * energyAt(failed, 9000));
});

test('ends with the companion in her room', () => {
  const view = { width: 1000, height: 500, isReduced: false, end: 'room', tone: 'dark' } as const;
  const times = introTimes(planLink(instantLog()), false);
  expect(introFrame(times, 0, view)).toMatchObject({ solid: 1, space: 0, field: { opacity: 0 } });
  // At the lift, the room is fully there but still covered by the plain colour. The rise is 2% of
  // the view's height: 0.02 * 500 = 10.
  expect(introFrame(times, 28_100, view)).toMatchObject({
    solid: 1,
    room: 1,
    companion: { opacity: 0, rise: 10, brightness: 1.35, blur: 4 },
  });
  const last = introFrame(times, 33_000, view);
  expect(last).toMatchObject({
    solid: 0,
    room: 1,
    beat: 'linked',
    companion: { opacity: 1, rise: 0, brightness: 1, blur: 0 },
  });
  // Over the uncovered room the captions are dark. With a plain dark end the room doesn't count as
  // bright, so they stay light.
  expect(captionInk(last)).toBe(1);
  expect(captionInk({ ...last, view: { ...view, end: 'plain_dark' } })).toBe(0);
  const still = introFrame(introTimes(planLink(instantLog()), true), 22_000, {
    ...view,
    isReduced: true,
  });
  // 22 s is the peak of the full film, but with reduced motion the sky stands still at fixed
  // values.
  expect(still.field).toMatchObject({ clock: 2400, energy: 0.4, peak: 0, fill: 0 });
  expect(still.companion).toMatchObject({ rise: 0, blur: 0 });
});
