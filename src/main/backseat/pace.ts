import { MAX_QUIET_MS, MIN_SPEAK_GAP_MS } from '#shared/backseat/pace';

/** Extra silence beyond `MIN_SPEAK_GAP_MS`, by how many remarks the user has left unanswered. */
const QUIET_MS = [0, 60_000, 180_000, 300_000];

export const quietExtraMs = (unanswered: number): number =>
  QUIET_MS[Math.min(unanswered, QUIET_MS.length - 1)] ?? 0;

/** Limits the cost of a silent user: `LOOKS_AHEAD` looks, and one more per `LOOK_EVERY_MS`. */
const LOOKS_AHEAD = 10;
const LOOK_EVERY_MS = 130_000;

/** Decides when the companion may look unasked: often in a talk, rarely if the user is silent. */
export class Pace {
  /** When the companion last spoke; 0 before her first line. */
  lastSpokeAt = 0;
  /** How many turns she has spoken in since the user last did. */
  unanswered = 0;
  /** When she last looked but stayed silent, for example at the climax of a film. */
  keptQuietAt = 0;
  private silentSince = Date.now();
  private looks = 0;

  /** Continues the pace of a share that was briefly interrupted. */
  constructor(before?: Pace) {
    if (!before) return;
    this.unanswered = before.unanswered;
    this.silentSince = before.silentSince;
    this.looks = before.looks;
  }

  noteUser(): void {
    this.unanswered = 0;
    this.silentSince = Date.now();
    this.looks = 0;
  }

  noteLook(): void {
    this.looks++;
  }

  /**
   * Returns why the companion may not look now, or `null` if she may. `isNews` means that something
   * has happened.
   */
  reasonToWait(isNews: boolean): string | null {
    const now = Date.now();
    const quiet = MIN_SPEAK_GAP_MS + quietExtraMs(this.unanswered);
    const gap = isNews ? Math.min(quiet, MAX_QUIET_MS) : quiet;
    const since = now - Math.max(this.lastSpokeAt, this.keptQuietAt);
    if (since < gap) {
      const ago = (since / 1000).toFixed(1);
      return `spoke ${ago}s ago, gap ${Math.round(gap / 1000)}s, ${this.unanswered} unanswered`;
    }
    const affordable = LOOKS_AHEAD + (now - this.silentSince) / LOOK_EVERY_MS;
    return this.looks < affordable ? null : `${this.looks} looks since the user spoke`;
  }
}
