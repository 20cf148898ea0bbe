/**
 * Chooses which animation frames to draw, for an even frame rate under a cap on any display. Call
 * `reset` when a loop starts again.
 */
export class FramePacer {
  private vsync = 1000 / 60;
  private lastRaf = -1;
  private lastDraw = -1;
  /** Draw one of this many display frames. */
  private frameStep = 1;
  private cap = 0;

  /** The measured time between two display frames. */
  get vsyncMs(): number {
    return this.vsync;
  }

  /** Whether to draw the frame at `t` milliseconds. */
  due(t: number, capFps: number): boolean {
    const gap = t - this.lastRaf;
    // Ignore gaps that no display has: the page was blocked.
    if (this.lastRaf >= 0 && gap > 3 && gap < 50) this.vsync += (gap - this.vsync) * 0.1;
    this.lastRaf = t;

    if (!(capFps > 0)) {
      this.lastDraw = -1;
      return false;
    }
    const ratio = 1000 / capFps / this.vsync;
    // The tolerance keeps the step stable on displays between two rates.
    if (capFps !== this.cap || Math.abs(ratio - this.frameStep) > 0.6)
      this.frameStep = Math.max(1, Math.round(ratio));
    this.cap = capFps;

    if (this.lastDraw >= 0 && Math.round((t - this.lastDraw) / this.vsync) < this.frameStep)
      return false;
    this.lastDraw = t;
    return true;
  }

  reset(): void {
    this.lastRaf = -1;
    this.lastDraw = -1;
    this.cap = 0;
  }
}
