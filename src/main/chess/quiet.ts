/** How long to wait before the companion reminds the user of their first move. */
const FIRST_MOVE_NUDGE_MS = 20_000;
const NUDGE_MS = 120_000;
const IDLE_MIN_MS = 25_000;
const IDLE_MAX_MS = 90_000;
/** After this many remarks, the companion stays quiet until the user does something. */
const MAX_REMARKS = 3;

/** Times the companion's unprompted remarks while the user thinks about a move. */
export class Quiet {
  private timer: NodeJS.Timeout | undefined;
  private since = Date.now();
  /** When the companion last had the chance to speak. */
  private lastChanceAt = 0;
  private isNudged = false;
  private remarks = 0;

  constructor(private readonly onDue: (kind: 'nudge' | 'idle') => void) {}

  get seconds(): number {
    return (Date.now() - this.since) / 1000;
  }

  noteActivity(by: 'player' | 'her'): void {
    this.since = Date.now();
    if (by === 'her') return;
    this.remarks = 0;
    // The next `schedule` starts it again.
    this.stop();
  }

  beginTurn(): void {
    this.since = Date.now();
    this.isNudged = false;
  }

  noteRemark(kind: 'nudge' | 'idle'): void {
    this.remarks++;
    this.lastChanceAt = Date.now();
    if (kind === 'nudge') this.isNudged = true;
  }

  /** Schedules the next remark. Before the first move, the reminder comes sooner. */
  schedule(isFirstMove: boolean): void {
    this.stop();
    const never = Number.POSITIVE_INFINITY;
    const nudgeAt = this.isNudged
      ? never
      : this.since + (isFirstMove ? FIRST_MOVE_NUDGE_MS : NUDGE_MS);
    const idleDelay = IDLE_MIN_MS + Math.random() * (IDLE_MAX_MS - IDLE_MIN_MS);
    const quietSince = Math.max(this.since, this.lastChanceAt);
    const idleAt = this.remarks < MAX_REMARKS ? quietSince + idleDelay * (1 + this.remarks) : never;
    const at = Math.min(nudgeAt, idleAt);
    if (at === never) return;
    const kind = nudgeAt <= idleAt ? 'nudge' : 'idle';
    this.timer = setTimeout(() => this.onDue(kind), Math.max(0, at - Date.now())).unref();
  }

  stop(): void {
    clearTimeout(this.timer);
  }
}
