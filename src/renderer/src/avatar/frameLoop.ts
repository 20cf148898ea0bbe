import { FramePacer } from './framePacer';

export interface FrameLoop {
  /** Draws the next frame, also after a rest or a cap of 0. */
  resume(): void;
  stop(): void;
}

/**
 * Draws frame after frame as long as somebody can see the host. `draw` tells for how many
 * milliseconds all stays as it is, `Infinity` for good, unless somebody calls `resume`: the page may
 * sleep meanwhile.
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

  const resume = () => {
    clearTimeout(rest);
    if (!isStopped && isSeen) frame ??= requestAnimationFrame(onFrame);
  };
  // A frame of the display is asked for only where there is something to draw in it.
  const look = () => (document.hidden ? resume() : onFrame(performance.now()));
  const onFrame = (now: number) => {
    frame = undefined;
    const cap = capFps();
    if (cap === 0) return pacer.reset();
    if (cap && !pacer.due(now, cap)) return resume();
    const restMs = draw(now);
    if (restMs <= 0) return resume();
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

  watch.observe(host);
  resume();
  return {
    resume,
    stop() {
      isStopped = true;
      watch.disconnect();
      halt();
    },
  };
}
