import { FramePacer } from '../../avatar/framePacer';
import { MAX_STEP_MS } from './particles';

/** Draws as long as something moves, and sleeps otherwise and while nobody can see the page. */
export class FrameLoop {
  private request = 0;
  /** Another run has begun where it differs. */
  private run = 0;
  private fps = 30;
  private readonly pacer = new FramePacer();

  /** `draw` gets the time, and how long ago it drew last: 0 after a pause. */
  constructor(
    private readonly moves: () => boolean,
    private readonly draw: (now: number, passed: number) => void,
  ) {
    document.addEventListener('visibilitychange', this.wake);
  }

  get isStill() {
    return this.fps === 0;
  }

  setFps(fps: number) {
    this.fps = Math.max(0, fps);
    this.wake();
  }

  /** Looks again whether something moves. */
  wake = () => {
    cancelAnimationFrame(this.request);
    const run = ++this.run;
    if (document.hidden || this.fps === 0 || !this.moves()) return;
    this.pacer.reset();
    let last: number | undefined;
    const frame = (now: number) => {
      if (this.pacer.due(now, this.fps)) {
        const passed = last === undefined ? 0 : Math.min(now - last, MAX_STEP_MS);
        last = now;
        this.draw(now, passed);
      }
      if (run === this.run && this.moves()) this.request = requestAnimationFrame(frame);
    };
    this.request = requestAnimationFrame(frame);
  };

  end() {
    this.run++;
    cancelAnimationFrame(this.request);
    document.removeEventListener('visibilitychange', this.wake);
  }
}
