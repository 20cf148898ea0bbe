import { isAway, onAway } from '../components/away';
import { FramePacer } from './framePacer';

/** Keep drawing for this long after the user has left, so that transitions can finish. */
const LINGER_MS = 2000;

export interface FrameLoop {
  /** Draws the next frame, even after a pause or a frame rate of 0. */
  resume(): void;
  stop(): void;
}

/**
 * Draws frames while the host is visible and the user isn't away. `draw` returns for how many
 * milliseconds nothing will change, or `Infinity` until the next `resume`. The loop sleeps for this
 * long.
 */
export function frameLoop(
  host: Element,
  capFps: () => number | undefined,
  draw: (now: number) => number,
): FrameLoop {
  const pacer = new FramePacer();
  let isVisible = true;
  let isStopped = false;
  let frame: number | undefined;
  let sleepTimer: ReturnType<typeof setTimeout> | undefined;

  let drawUntil = Infinity;

  const resume = () => {
    drawUntil = isAway() ? performance.now() + LINGER_MS : Infinity;
    requestFrame();
  };
  const requestFrame = () => {
    clearTimeout(sleepTimer);
    if (!isStopped && isVisible) frame ??= requestAnimationFrame(onFrame);
  };
  // After a sleep, draw at once: waiting for a display frame would cost extra power.
  const wake = () => (document.hidden ? requestFrame() : onFrame(performance.now()));
  const onFrame = (now: number) => {
    frame = undefined;
    const cap = capFps();
    if (cap === 0 || now > drawUntil) return pacer.reset();
    if (cap && !pacer.due(now, cap)) return requestFrame();
    const sleepMs = draw(now);
    if (sleepMs <= 0) return requestFrame();
    pacer.reset();
    // Timers drop fractions, and would wake a little too early.
    if (sleepMs < Infinity) sleepTimer = setTimeout(wake, Math.ceil(sleepMs));
  };
  const observer = new IntersectionObserver((entries) => {
    isVisible = entries.at(-1)?.isIntersecting !== false;
    if (isVisible) resume();
    else cancelFrame();
  });
  const cancelFrame = () => {
    clearTimeout(sleepTimer);
    if (frame !== undefined) cancelAnimationFrame(frame);
    frame = undefined;
    pacer.reset();
  };

  const stopWatchingAway = onAway(resume);
  observer.observe(host);
  resume();
  return {
    resume,
    stop() {
      isStopped = true;
      stopWatchingAway();
      observer.disconnect();
      cancelFrame();
    },
  };
}
