import { FramePacer } from '../../avatar/framePacer';
import { useHost } from './hostStore';
import { roomHost } from './roomHost';

const REPORT_MS = 500;

let count = 0;
/** A room is ready that no frame has shown yet. */
let isAwaited = false;

function showFirst(): void {
  if (isAwaited) roomHost.firstFrame();
  isAwaited = false;
}

/** A room's first picture is drawn. */
export function sceneReady(): void {
  isAwaited = true;
  if (count > 0 || useHost.getState().fps === 0) showFirst();
}

/** Counts the frames that the page could draw, by which the program tells whether it is well. */
export function countFrames(): void {
  const pacer = new FramePacer();
  let request = 0;
  let toldAt = 0;
  const frame = (now: number) => {
    const { fps } = useHost.getState();
    if (fps === 0) return;
    request = requestAnimationFrame(frame);
    if (!pacer.due(now, fps)) return;
    count++;
    showFirst();
    if (now - toldAt < REPORT_MS) return;
    toldAt = now;
    roomHost.frames(count);
  };
  useHost.subscribe(({ fps }, before) => {
    if (fps === 0 || before.fps > 0) return;
    cancelAnimationFrame(request);
    pacer.reset();
    request = requestAnimationFrame(frame);
  });
}
