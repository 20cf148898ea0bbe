import { FACE_NEUTRAL } from './vocabulary';

/**
 * How long these expressions last after their line. The others last until the companion is idle.
 */
export const FACE_DECAY_MS: ReadonlyMap<string, number> = new Map([
  ['laugh', 1500],
  ['surprised', 2000],
  ['excited', 4000],
  ['embarrassed', 6000],
]);
export const FACE_IDLE_NEUTRAL_MS = 60_000;
/** How long a written line counts as being spoken. */
export const TEXT_LINE_MS = 2000;

/** Decides which expression shows, and for how long. */
export class ExpressionTimeline {
  current = FACE_NEUTRAL;
  /** Increases with each change, so that an expression can be repeated. */
  seq = 0;
  private speaking = false;
  private lineEndAt: number | undefined;
  private lastActivityAt: number;

  constructor(now: number) {
    this.lastActivityAt = now;
  }

  set(name: string, now: number): void {
    this.show(name, now);
    this.lineEndAt = this.speaking ? undefined : now + TEXT_LINE_MS;
  }

  setSpeaking(on: boolean, now: number): void {
    if (on === this.speaking) return;
    this.speaking = on;
    this.lastActivityAt = now;
    this.lineEndAt = on ? undefined : now;
  }

  /** Returns `true` if the face has just become neutral. */
  tick(now: number): boolean {
    if (this.current === FACE_NEUTRAL || !this.isOver(now)) return false;
    this.show(FACE_NEUTRAL, now);
    this.lineEndAt = undefined;
    return true;
  }

  private isOver(now: number): boolean {
    const hold = FACE_DECAY_MS.get(this.current);
    if (hold !== undefined && this.lineEndAt !== undefined && now >= this.lineEndAt + hold) {
      return true;
    }
    return !this.speaking && now - this.lastActivityAt >= FACE_IDLE_NEUTRAL_MS;
  }

  private show(name: string, now: number): void {
    this.current = name;
    this.seq++;
    this.lastActivityAt = now;
  }
}
