import { useEffect, useRef, useState } from 'react';
import type { Motion } from '../guide/Stage';
import { type AdvanceKind, summarizeAdvance } from '../guide/transitionGate';
import { kez } from '../link/kez';
import { type OnboardStep, StepTracker } from './stepTracker';

interface FunnelOptions {
  /** False for a returning user who only signs in, which isn't tracked. */
  isFirstRun: boolean;
  step: OnboardStep | null;
  path: 'new' | 'returning' | 'byok';
  skipsCreation: boolean;
}

/** Tracks the course of a first run, but no answers. */
export function useFunnel({ isFirstRun, step, path, skipsCreation }: FunnelOptions) {
  const context = useRef({ path, skipped_creation: skipsCreation });
  context.current = { path, skipped_creation: skipsCreation };
  const [tracker] = useState(() =>
    isFirstRun ? new StepTracker({ track: kez.track, context: () => context.current }) : null,
  );
  const [scene] = useState(() => ({
    wasHidden: document.visibilityState === 'hidden',
    intro: [] as { motion: Motion; by: AdvanceKind }[],
    /** Animations that needed the watchdog during the current step, which is step number `at`. */
    delayed: { at: 0, motions: [] as Motion[] },
  }));
  const isCompleted = useRef(false);

  useEffect(() => tracker?.enter(step), [tracker, step]);

  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
      // Wait, because the component may be mounted again at once.
      setTimeout(() => isShown.current || tracker?.abandon('left_view'));
    };
  }, [tracker]);

  return {
    mark: (action: 'skip' | 'complete') => tracker?.mark(action),
    finish: () => tracker?.finish(),

    /** Tracks once that the profile is set up, by this run or an earlier one. */
    complete(outcome: 'new' | 'skip' | 'byok' | 'returning' | 'existing') {
      if (!tracker || isCompleted.current) return;
      isCompleted.current = true;
      kez.track('onboarding_completed', {
        path: outcome,
        skipped_creation: context.current.skipped_creation,
        ms_in_onboarding: tracker.msInOnboarding,
        steps_viewed: tracker.stepsViewed,
      });
    },

    /** Notes a finished movement of the guide or her meadow. */
    noteMotion(motion: Motion, by: AdvanceKind) {
      if (!tracker) return;
      if (step === 'intro') {
        scene.intro.push({ motion, by });
        if (motion !== 'juk_entered') return;
        const byWatchdog = scene.intro.filter((it) => it.by === 'watchdog').map((it) => it.motion);
        tracker.annotate({
          intro_advanced_by: summarizeAdvance(scene.intro.map((it) => it.by)),
          intro_watchdog_stage: byWatchdog.join(',') || null,
          intro_hidden_at_start: scene.wasHidden,
        });
        scene.intro = [];
      } else if (by === 'watchdog') {
        if (scene.delayed.at !== tracker.stepsViewed) {
          scene.delayed = { at: tracker.stepsViewed, motions: [] };
        }
        scene.delayed.motions.push(motion);
        tracker.annotate({ scene_watchdog: scene.delayed.motions.join(',') });
      }
    },
  };
}
