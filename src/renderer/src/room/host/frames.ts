import { FramePacer } from '../../avatar/framePacer';
import { useHost } from './hostStore';
import { roomHost } from './roomHost';

const REPORT_MS = 500;

let count = 0;
/** A room is ready, but no frame has shown it yet. */
let isAwaited = false;

function showFirst(): void {
  if (isAwaited) roomHost.firstFrame();
  isAwaited = false;
}

/** Called when a room's first picture has been drawn. */
export function sceneReady(): void {
  isAwaited = true;
  if (count > 0 || useHost.getState().fps === 0) showFirst();
}

/** Reports the number of frames. The program uses it to notice a frozen page. */
export function countFrames(): void {
  const pacer = new FramePacer();
  let request = 0;
  let reportedAt = 0;
  const frame = (now: number) => {
    const { fps } = useHost.getState();
    if (fps === 0) return;
    request = requestAnimationFrame(frame);
    if (!pacer.due(now, fps)) return;
    count++;
    showFirst();
    if (now - reportedAt < REPORT_MS) return;
    reportedAt = now;
    roomHost.frames(count);
  };
  useHost.subscribe(({ fps }, before) => {
    if (fps === 0 || before.fps > 0) return;
    cancelAnimationFrame(request);
    pacer.reset();
    request = requestAnimationFrame(frame);
  });
}
