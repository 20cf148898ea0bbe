/*
 * Checks that leaving the first run is reported once, with the right times, and that a finished
 * run isn't reported. The tests share the state of the module, so their order matters: the second
 * starts from a run that was already closed.
 */
import { expect, test, vi } from 'vitest';
import { endStage } from '../service/endings';
import { capture } from './analytics';
import { observeOnboardingEvent, reportOnboardingAbandoned } from './onboardingFunnel';

vi.mock('./analytics', () => ({ capture: vi.fn() }));

const view = (step: string, now: number) =>
  observeOnboardingEvent('onboarding_step', { action: 'view', step, index: 1 }, now);

test('leaving the first run is tracked once, with the step and the time', async () => {
  view('intro', 1000);
  view('name', 3000);
  // 500 ms have passed since "name" at 3000, and 2500 ms since "intro" at 1000.
  reportOnboardingAbandoned('window_closed', 3500);
  // The window's closing was already reported, so quitting afterwards must add nothing.
  await endStage('sessions', 'app_quit', 1000);
  expect(capture).toHaveBeenCalledOnce();
  expect(capture).toHaveBeenCalledWith('onboarding_abandoned', {
    step: 'name',
    index: 1,
    ms_in_step: 500,
    ms_in_onboarding: 2500,
    steps_viewed: 2,
    path: null,
    skipped_creation: null,
    trigger: 'window_closed',
  });
});

test('a finished first run isn’t tracked as abandoned, and only its intro begins a new one', async () => {
  vi.mocked(capture).mockClear();
  view('intro', 0);
  observeOnboardingEvent('onboarding_completed', {});
  // A late view after completion is ignored, so there is nothing to report as abandoned.
  view('name', 0);
  reportOnboardingAbandoned('window_closed');
  expect(capture).not.toHaveBeenCalled();
  view('intro', 0);
  await endStage('sessions', 'app_quit', 1000);
  expect(vi.mocked(capture).mock.calls[0]?.[1]).toMatchObject({ steps_viewed: 1, trigger: 'quit' });
});
