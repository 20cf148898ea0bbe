import { MAX_QUIET_MS, MIN_SPEAK_GAP_MS } from '#shared/backseat/pace';

/** What she leaves the user beyond `MIN_SPEAK_GAP_MS`, by how often they have let her talk alone. */
const QUIET_MS = [0, 60_000, 180_000, 300_000];

export const quietExtraMs = (unanswered: number): number =>
  QUIET_MS[Math.min(unanswered, QUIET_MS.length - 1)] ?? 0;

/** A user who says nothing costs so many looks at once, and then one in so much time. */
const LOOKS_AHEAD = 10;
const LOOK_EVERY_MS = 130_000;

/** When she looks up by herself: often while the two talk, and rarely beside somebody who is silent. */
export class Pace {
  /** 0 before her first line. */
  lastSpokeAt = 0;
  /** In how many turns she has talked since the user last did. */
  unanswered = 0;
  /** When she last looked and kept quiet, as over the best moment of a film. */
  keptQuietAt = 0;
  private silentSince = Date.now();
  private looks = 0;

  /** After a short break she goes on as she was. */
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

  /** What keeps her from a look, for the log; `isNews` when something has happened. */
  holdsBack(isNews: boolean): string | null {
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
