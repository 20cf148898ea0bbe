/**
 * Tells a loop of animation frames which of them to draw, so that it keeps to
 * a cap in even steps on any display. A loop that starts again calls `reset`.
 */
export class FramePacer {
  private vsync = 1000 / 60;
  private lastRaf = -1;
  private lastDraw = -1;
  /** Every how many frames of the display one is drawn. */
  private n = 1;
  private cap = 0;

  /** How long the display takes for a frame, as far as was seen. */
  get vsyncMs(): number {
    return this.vsync;
  }

  /** Whether the frame at `t` ms is to be drawn under the cap. */
  due(t: number, capFps: number): boolean {
    const gap = t - this.lastRaf;
    // A gap that is longer or shorter than any display's is a stall.
    if (this.lastRaf >= 0 && gap > 3 && gap < 50) this.vsync += (gap - this.vsync) * 0.1;
    this.lastRaf = t;

    if (!(capFps > 0)) {
      this.lastDraw = -1;
      return false;
    }
    const ratio = 1000 / capFps / this.vsync;
    // The slack keeps a display between two rates from changing the step at each frame.
    if (capFps !== this.cap || Math.abs(ratio - this.n) > 0.6)
      this.n = Math.max(1, Math.round(ratio));
    this.cap = capFps;

    if (this.lastDraw >= 0 && Math.round((t - this.lastDraw) / this.vsync) < this.n) return false;
    this.lastDraw = t;
    return true;
  }

  reset(): void {
    this.lastRaf = -1;
    this.lastDraw = -1;
    this.cap = 0;
  }
}
