import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { useGuide } from './useGuide';

const GROUND_AFTER_MS = 350;
const FADE_MS = 700;

interface SceneHost<Line extends string> {
  /** The guide's first line. */
  opening: Line;
  /** The guide and her meadow are out of sight. */
  onGone: () => void;
}

/** One visit of the guide: she comes, speaks line by line, and leaves. */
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
    /** Fades out and opens another screen, wherever the guide is. */
    leave(to: View) {
      if (hasLeft.current) return;
      hasLeft.current = true;
      setFading(true);
      setTimeout(() => useUiStore.getState().navigate(to), FADE_MS);
    },
  };
}
