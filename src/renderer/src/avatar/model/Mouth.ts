const FRAME_MS = 1000 / 60;
/** How much of the way a mouth goes in a frame. */
const OPENS = 0.5;
const SHUTS = 0.18;
/** How fast it goes up and down by itself. */
const CHATTER = 0.35;

/** How far a mouth opens with a voice. */
export class Mouth {
  private open = 0;
  private phase = 0;

  /** A level below 0 isn't known: the mouth then makes up its own. */
  update(dt: number, speaking: boolean, level: number | null | undefined): number {
    const frames = dt / FRAME_MS;
    const target = speaking ? this.wanted(frames, level ?? -1) : 0;
    const share = target > this.open ? OPENS : SHUTS;
    this.open += (target - this.open) * (1 - (1 - share) ** frames);
    return this.open;
  }

  private wanted(frames: number, level: number): number {
    if (level >= 0) return Math.min(level, 1);
    this.phase += CHATTER * frames;
    return 0.25 + 0.35 * Math.abs(Math.sin(this.phase));
  }
}
