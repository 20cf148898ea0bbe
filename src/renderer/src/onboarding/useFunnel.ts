import { useEffect, useRef, useState } from 'react';
import type { Motion } from '../guide/Stage';
import { type AdvanceKind, summarizeAdvance } from '../guide/transitionGate';
import { kez } from '../link/kez';
import { type OnboardStep, StepTracker } from './stepTracker';

interface Run {
  /** Whoever only signs in again isn't counted. */
  isFirstRun: boolean;
  step: OnboardStep | null;
  path: 'new' | 'returning' | 'byok';
  skipsCreation: boolean;
}

/** Tells analytics how a first run goes, never what anybody answers. */
export function useFunnel({ isFirstRun, step, path, skipsCreation }: Run) {
  const context = useRef({ path, skipped_creation: skipsCreation });
  context.current = { path, skipped_creation: skipsCreation };
  const [tracker] = useState(() =>
    isFirstRun ? new StepTracker({ track: kez.track, context: () => context.current }) : null,
  );
  const [scene] = useState(() => ({
    wasHidden: document.visibilityState === 'hidden',
    intro: [] as { motion: Motion; by: AdvanceKind }[],
    /** What got stuck during a step, by how many there were until then. */
    stuck: { at: 0, motions: [] as Motion[] },
  }));
  const isCompleted = useRef(false);

  useEffect(() => tracker?.enter(step), [tracker, step]);

  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
      // It may come back at once.
      setTimeout(() => isShown.current || tracker?.abandon('left_view'));
    };
  }, [tracker]);

  return {
    mark: (action: 'skip' | 'complete') => tracker?.mark(action),
    finish: () => tracker?.finish(),

    /** The profile is set up, or was before. */
    complete(way: 'new' | 'skip' | 'byok' | 'returning' | 'existing') {
      if (!tracker || isCompleted.current) return;
      isCompleted.current = true;
      kez.track('onboarding_completed', {
        path: way,
        skipped_creation: context.current.skipped_creation,
        ms_in_onboarding: tracker.msInOnboarding,
        steps_viewed: tracker.stepsViewed,
      });
    },

    /** The guide or her meadow has moved. */
    noteMotion(motion: Motion, by: AdvanceKind) {
      if (!tracker) return;
      if (step === 'intro') {
        scene.intro.push({ motion, by });
        if (motion !== 'juk_entered') return;
        const late = scene.intro.filter((it) => it.by === 'watchdog').map((it) => it.motion);
        tracker.annotate({
          intro_advanced_by: summarizeAdvance(scene.intro.map((it) => it.by)),
          intro_watchdog_stage: late.join(',') || null,
          intro_hidden_at_start: scene.wasHidden,
        });
        scene.intro = [];
      } else if (by === 'watchdog') {
        if (scene.stuck.at !== tracker.stepsViewed) {
          scene.stuck = { at: tracker.stepsViewed, motions: [] };
        }
        scene.stuck.motions.push(motion);
        tracker.annotate({ scene_watchdog: scene.stuck.motions.join(',') });
      }
    },
  };
}
