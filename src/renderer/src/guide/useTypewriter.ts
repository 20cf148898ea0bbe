import { useEffect, useReducer, useRef } from 'react';
import { useReducedMotion } from '../components/useReducedMotion';

const CHAR_MS = 24;
const FULL_STOP_PAUSE_MS = 340;

interface State {
  text: string;
  /** How many characters are there. */
  count: number;
  /** A sentence has ended, and the next is about to begin. */
  paused: boolean;
}

/** Brings a line letter by letter, as if it were being said, or at once for whoever wants nothing to move. */
export function useTypewriter(text: string, charMs = CHAR_MS, pauseMs = FULL_STOP_PAUSE_MS) {
  const isReduced = useReducedMotion();
  const begun: State = { text, count: isReduced ? text.length : 0, paused: false };
  const typed = useRef(begun);
  const [, draw] = useReducer((drawn: number) => drawn + 1, 0);
  // At once, so that nothing of the last line flashes up.
  if (typed.current.text !== text) typed.current = begun;

  useEffect(() => {
    let timer = setTimeout(step, charMs);
    function step() {
      const count = typed.current.count + 1;
      if (count > text.length) return;
      const paused = /^[.!?] /.test(text.slice(count - 1));
      typed.current = { text, count, paused };
      draw();
      if (count < text.length) timer = setTimeout(step, paused ? pauseMs : charMs);
    }
    return () => clearTimeout(timer);
  }, [text, charMs, pauseMs]);

  const { count, paused } = typed.current;
  return {
    shown: text.slice(0, count),
    done: count >= text.length,
    paused,
    skip() {
      typed.current = { text, count: text.length, paused: false };
      draw();
    },
  };
}

export type Typed = Pick<ReturnType<typeof useTypewriter>, 'shown' | 'done'>;
