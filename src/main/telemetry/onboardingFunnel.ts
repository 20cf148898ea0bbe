import { onProgramEnd } from '../service/endings';
import { capture } from './analytics';
import type { Props } from './eventProps';

interface Walk {
  step: string;
  index: number | null;
  path: string | null;
  skippedCreation: boolean | null;
  startedAt: number;
  enteredAt: number;
  stepsViewed: number;
}

/** Where somebody is in the first run, so that it can be told where they left. */
let walk: Walk | null = null;
let closed = false;

/** Follows the first run by the events that its page sends. */
export function observeOnboardingEvent(event: string, props: Props, now = Date.now()): void {
  if (event === 'onboarding_completed' || event === 'onboarding_abandoned') {
    walk = null;
    closed = true;
    return;
  }
  const { action, step, index, path, skipped_creation } = props;
  if (event !== 'onboarding_step' || action !== 'view' || typeof step !== 'string' || !step) return;
  if (closed && step !== 'intro') return;
  closed = false;
  walk = {
    step,
    index: typeof index === 'number' ? index : null,
    path: typeof path === 'string' ? path : null,
    skippedCreation: typeof skipped_creation === 'boolean' ? skipped_creation : null,
    startedAt: walk?.startedAt ?? now,
    enteredAt: now,
    stepsViewed: (walk?.stepsViewed ?? 0) + 1,
  };
}

onProgramEnd('sessions', 'first run', () => reportOnboardingAbandoned('quit'));

/** Tells where the first run was left, once, if anybody is in it. */
export function reportOnboardingAbandoned(
  trigger: 'quit' | 'window_closed',
  now = Date.now(),
): void {
  if (!walk) return;
  const { step, index, path, skippedCreation, startedAt, enteredAt, stepsViewed } = walk;
  walk = null;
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
