/*
 * Follows the user through the first run and reports the step at which they left it. View events
 * update the single progress record; completion clears it, and so does the report made when the
 * window closes or the program quits. Whichever of these comes first ends the run.
 */
import { onProgramEnd } from '../service/endings';
import { capture } from './analytics';
import type { Props } from './eventProps';

interface Progress {
  step: string;
  index: number | null;
  path: string | null;
  skippedCreation: boolean | null;
  startedAt: number;
  enteredAt: number;
  /**
   * Counts views, so a step that is visited again counts again.
   */
  stepsViewed: number;
}

/** The user's progress in the first run, to report where they left it. */
let progress: Progress | null = null;
/**
 * Set once a run has ended, so that a late view of a later step can't revive it. Only "intro"
 * clears it.
 */
let closed = false;

/** Updates the progress from the events of the first run's page. */
export function observeOnboardingEvent(event: string, props: Props, now = Date.now()): void {
  if (event === 'onboarding_completed' || event === 'onboarding_abandoned') {
    progress = null;
    closed = true;
    return;
  }
  const { action, step, index, path, skipped_creation } = props;
  if (event !== 'onboarding_step' || action !== 'view' || typeof step !== 'string' || !step) return;
  if (closed && step !== 'intro') return;
  closed = false;
  // The start is carried over from the earlier views, while enteredAt is renewed by each one.
  // Going back to "intro" in an open run therefore doesn't restart the clock.
  progress = {
    step,
    index: typeof index === 'number' ? index : null,
    path: typeof path === 'string' ? path : null,
    skippedCreation: typeof skipped_creation === 'boolean' ? skipped_creation : null,
    startedAt: progress?.startedAt ?? now,
    enteredAt: now,
    stepsViewed: (progress?.stepsViewed ?? 0) + 1,
  };
}

onProgramEnd('sessions', 'first run', () => reportOnboardingAbandoned('quit'));

/** Reports where the user left the first run, once. */
export function reportOnboardingAbandoned(
  trigger: 'quit' | 'window_closed',
  now = Date.now(),
): void {
  // Cleared below before the event is captured, so a quit that follows a closed window finds
  // nothing to report.
  if (!progress) return;
  const { step, index, path, skippedCreation, startedAt, enteredAt, stepsViewed } = progress;
  progress = null;
  closed = true;
  capture('onboarding_abandoned', {
    step,
    index,
    ms_in_step: Math.max(0, now - enteredAt),
    ms_in_onboarding: Math.max(0, now - startedAt),
    steps_viewed: stepsViewed,
    path,
    skipped_creation: skippedCreation,
    trigger,
  });
}
