import { isAway, onAway } from '../components/away';
import { FramePacer } from './framePacer';

/** Lets what has begun, such as a change of light, come to its end after the user has left. */
const LINGER_MS = 2000;

export interface FrameLoop {
  /** Draws the next frame, also after a rest or a cap of 0. */
  resume(): void;
  stop(): void;
}

/**
 * Draws frame after frame while the host is in sight and the user isn't away. `draw` returns for how
 * many milliseconds nothing will change, `Infinity` until the next `resume`; the page sleeps for this
 * long.
 */
export function frameLoop(
  host: Element,
  capFps: () => number | undefined,
  draw: (now: number) => number,
): FrameLoop {
  const pacer = new FramePacer();
  let isSeen = true;
  let isStopped = false;
  let frame: number | undefined;
  let rest: ReturnType<typeof setTimeout> | undefined;

  let lingersUntil = Infinity;

  const resume = () => {
    lingersUntil = isAway() ? performance.now() + LINGER_MS : Infinity;
    requestFrame();
  };
  const requestFrame = () => {
    clearTimeout(rest);
    if (!isStopped && isSeen) frame ??= requestAnimationFrame(onFrame);
  };
  // A frame of the display is asked for only where there is something to draw in it.
  const look = () => (document.hidden ? requestFrame() : onFrame(performance.now()));
  const onFrame = (now: number) => {
    frame = undefined;
    const cap = capFps();
    if (cap === 0 || now > lingersUntil) return pacer.reset();
    if (cap && !pacer.due(now, cap)) return requestFrame();
    const restMs = draw(now);
    if (restMs <= 0) return requestFrame();
    pacer.reset();
    if (restMs < Infinity) rest = setTimeout(look, restMs);
  };
  const watch = new IntersectionObserver((entries) => {
    isSeen = entries.at(-1)?.isIntersecting !== false;
    if (isSeen) resume();
    else halt();
  });
  const halt = () => {
    clearTimeout(rest);
    if (frame !== undefined) cancelAnimationFrame(frame);
    frame = undefined;
    pacer.reset();
  };

  const forget = onAway(resume);
  watch.observe(host);
  resume();
  return {
    resume,
    stop() {
      isStopped = true;
      forget();
      watch.disconnect();
      halt();
    },
  };
}
