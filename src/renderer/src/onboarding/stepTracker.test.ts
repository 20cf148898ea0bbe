import { beforeEach, expect, test, vi } from 'vitest';
import { StepTracker } from './stepTracker';

const track = vi.fn();
let tracker: StepTracker;
beforeEach(() => {
  vi.useFakeTimers();
  track.mockReset();
  const context = () => ({ path: 'new' as const, skipped_creation: false });
  tracker = new StepTracker({ track, context });
  return () => vi.useRealTimers();
});

const told = () =>
  track.mock.calls.map(([event, { step, action, trigger }]) =>
    [event.replace('onboarding_', ''), step, action ?? trigger].join(' '),
  );

test('reports each step when it shows, and how the user left it', () => {
  tracker.enter('q_age');
  vi.advanceTimersByTime(500);
  tracker.enter(null);
  tracker.enter('q_age');
  tracker.annotate({ scene_watchdog: 'ground_in' });
  tracker.enter('q_dynamics');
  tracker.mark('skip');
  tracker.enter('all_done');
  tracker.finish();
  tracker.abandon('left_view');
  expect(told()).toEqual([
    'step q_age view',
    'step q_age back',
    'step q_dynamics view',
    'step q_dynamics skip',
    'step all_done view',
    'step all_done complete',
  ]);
  expect(track.mock.calls[1]?.[1]).toEqual({
    step: 'q_age',
    index: 12,
    action: 'back',
    ms_in_step: 500,
    path: 'new',
    skipped_creation: false,
    scene_watchdog: 'ground_in',
  });
  expect(track.mock.calls[2]?.[1]).not.toHaveProperty('scene_watchdog');
});

test('leaving the first run is reported once, and only if a step was shown', () => {
  const unseen = new StepTracker({
    track,
    context: () => ({ path: 'new', skipped_creation: true }),
  });
  unseen.abandon('left_view');
  tracker.enter('hey');
  tracker.abandon('left_view');
  tracker.enter('run_place');
  tracker.finish();
  expect(told()).toEqual(['step hey view', 'abandoned hey left_view']);
});

test('failing analytics don’t disturb the first run', () => {
  track.mockImplementation(() => {
    throw new Error('no road');
  });
  expect(() => tracker.enter('hey')).not.toThrow();
});
