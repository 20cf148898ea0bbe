import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { useGuide } from './useGuide';

const GROUND_AFTER_MS = 350;
const FADE_MS = 700;

interface SceneHost<Line extends string> {
  /** What she says first. */
  opening: Line;
  /** She has gone, and her meadow with her. */
  onGone: () => void;
}

/** A visit of the guide: she comes, says one line after the other, and goes. */
export function useScene<Line extends string>({ opening, onGone }: SceneHost<Line>) {
  const [line, say] = useState<Line | null>(null);
  const [isFading, setFading] = useState(false);
  const hasLeft = useRef(false);
  const guide = useGuide({ onArrived: () => say(opening), onGone });

  const come = useEffectEvent(guide.come);
  useEffect(() => {
    const timer = setTimeout(come, GROUND_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);

  return {
    guide,
    line,
    say,
    isFading,
    walkOff() {
      say(null);
      guide.leave();
    },
    /** Ends the visit wherever it is. */
    leave(to: View) {
      if (hasLeft.current) return;
      hasLeft.current = true;
      setFading(true);
      setTimeout(() => useUiStore.getState().navigate(to), FADE_MS);
    },
  };
}
