import { useEffect, useReducer, useRef } from 'react';
import { useReducedMotion } from '../components/useReducedMotion';

const CHAR_MS = 24;
const FULL_STOP_PAUSE_MS = 340;

interface State {
  text: string;
  /** How many characters are shown. */
  count: number;
  /** Between two sentences. */
  paused: boolean;
}

/** Types a line letter by letter, or shows it at once with reduced motion. */
export function useTypewriter(text: string, charMs = CHAR_MS, pauseMs = FULL_STOP_PAUSE_MS) {
  const isReduced = useReducedMotion();
  const initial: State = { text, count: isReduced ? text.length : 0, paused: false };
  const typed = useRef(initial);
  const [, rerender] = useReducer((renders: number) => renders + 1, 0);
  // Reset during the render, so that the last line doesn't flash up.
  if (typed.current.text !== text) typed.current = initial;

  useEffect(() => {
    let dueAt = performance.now() + charMs;
    let timer = setTimeout(step, charMs);
    function step() {
      let { count, paused } = typed.current;
      if (count >= text.length) return;
      const now = performance.now();
      // On a busy computer, several letters are due at once.
      do {
        count++;
        paused = /^(?:[.!?] |[。！？])/.test(text.slice(count - 1));
        dueAt += paused ? pauseMs : charMs;
      } while (count < text.length && dueAt <= now);
      typed.current = { text, count, paused };
      rerender();
      if (count < text.length) timer = setTimeout(step, dueAt - now);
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
      rerender();
    },
  };
}

export type Typed = Pick<ReturnType<typeof useTypewriter>, 'shown' | 'done'>;
