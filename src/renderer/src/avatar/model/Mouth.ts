const FRAME_MS = 1000 / 60;
/** The share of the remaining movement that a mouth makes in one frame. */
const OPENING_SHARE = 0.5;
const CLOSING_SHARE = 0.18;
/** The speed of invented mouth movements. */
const CHATTER = 0.35;

/** Computes how far a mouth opens with a voice. */
export class Mouth {
  private open = 0;
  private phase = 0;

  /**
   * Returns how far the mouth is open. Movements are invented if `level` is negative, which means
   * unknown.
   */
  update(dt: number, speaking: boolean, level: number | null | undefined): number {
    const frames = dt / FRAME_MS;
    const target = speaking ? this.targetFor(frames, level ?? -1) : 0;
    const share = target > this.open ? OPENING_SHARE : CLOSING_SHARE;
    this.open += (target - this.open) * (1 - (1 - share) ** frames);
    return this.open;
  }

  private targetFor(frames: number, level: number): number {
    if (level >= 0) return Math.min(level, 1);
    this.phase += CHATTER * frames;
    return 0.25 + 0.35 * Math.abs(Math.sin(this.phase));
  }
}
