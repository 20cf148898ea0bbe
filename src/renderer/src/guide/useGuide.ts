import { useEffect, useEffectEvent, useState } from 'react';
import { useReducedMotion } from '../components/useReducedMotion';
import type { Motion } from './Stage';
import type { AdvanceKind, Instant } from './transitionGate';

/** How long she stands there before she speaks. */
const PAUSE_MS = 1000;
const PAUSE_AFTER_SKIP_MS = 300;
const OUT_OF_SIGHT_MS = 100;

/** Where she is: away, on her way here, here, or on her way back. */
type Place = 'away' | 'rising' | 'entering' | 'arriving' | 'here' | 'leaving' | 'sinking';

interface GuideHost {
  /** She is about to come. */
  isDue?: boolean;
  /** She stands there and may speak. */
  onArrived: () => void;
  /** She has left, and her meadow is gone. */
  onGone: () => void;
  onMotion?: (motion: Motion, by: AdvanceKind) => void;
}

/** Brings the guide and takes her away, each with the ground that she walks on. */
export function useGuide({ isDue = false, onArrived, onGone, onMotion }: GuideHost) {
  const [place, setPlace] = useState<Place>('away');
  const [isHurried, setHurried] = useState(false);
  const isReduced = useReducedMotion();
  const instant: Instant | undefined = isHurried
    ? 'skip'
    : isReduced
      ? 'reduced_motion'
      : undefined;

  const arrive = useEffectEvent(() => {
    setPlace('here');
    setHurried(false);
    onArrived();
  });
  useEffect(() => {
    if (place !== 'arriving') return;
    const timer = setTimeout(arrive, isHurried ? PAUSE_AFTER_SKIP_MS : PAUSE_MS);
    return () => clearTimeout(timer);
  }, [place, isHurried]);
  useEffect(() => {
    if (place !== 'away') return;
    // Only once her meadow is out of sight, or it would still slide there.
    const timer = setTimeout(setHurried, OUT_OF_SIGHT_MS, false);
    return () => clearTimeout(timer);
  }, [place]);

  const come = () => setPlace((now) => (now === 'away' || now === 'sinking' ? 'rising' : now));
  return {
    place,
    instant,
    come,
    leave: () => setPlace('leaving'),
    /** Whoever waits for her to come or go has her there at once. */
    hurry() {
      if (place === 'here' || (place === 'away' && !isDue)) return;
      setHurried(true);
      if (isDue) come();
    },
    follow(motion: Motion, by: AdvanceKind) {
      onMotion?.(motion, by);
      if (motion === 'ground_in') setPlace('entering');
      if (motion === 'juk_entered') setPlace('arriving');
      if (motion === 'juk_left') setPlace('sinking');
      if (motion === 'ground_out') {
        setPlace('away');
        onGone();
      }
    },
  };
}

export type Guide = ReturnType<typeof useGuide>;

export const isGroundIn = ({ place }: Guide): boolean => place !== 'away' && place !== 'sinking';
