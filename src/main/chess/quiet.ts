/** How long the user may think before she tells them that it is their turn. */
const FIRST_NUDGE_MS = 20_000;
const NUDGE_MS = 120_000;
const IDLE_MIN_MS = 25_000;
const IDLE_MAX_MS = 90_000;
/** Then she waits for the user: a board that was left open must not talk all night. */
const MAX_UNASKED = 3;

/** Tells when she may speak unasked while the user thinks about a move. */
export class Quiet {
  private timer: NodeJS.Timeout | undefined;
  private since = Date.now();
  /** When she was last free to speak, whether she did or not. */
  private askedAt = 0;
  private isNudged = false;
  private unasked = 0;

  constructor(private readonly end: (kind: 'nudge' | 'idle') => void) {}

  get seconds(): number {
    return (Date.now() - this.since) / 1000;
  }

  /** Somebody moved or spoke. */
  break(by: 'player' | 'her'): void {
    this.since = Date.now();
    if (by === 'her') return;
    this.unasked = 0;
    // What follows sets it anew.
    this.stop();
  }

  /** The user is to move. */
  beginTurn(): void {
    this.since = Date.now();
    this.isNudged = false;
  }

  noteUnasked(kind: 'nudge' | 'idle'): void {
    this.unasked++;
    this.askedAt = Date.now();
    if (kind === 'nudge') this.isNudged = true;
  }

  /** `isFirstMove`: the user may not have noticed that the game has begun. */
  await(isFirstMove: boolean): void {
    this.stop();
    const never = Number.POSITIVE_INFINITY;
    const nudgeAt = this.isNudged ? never : this.since + (isFirstMove ? FIRST_NUDGE_MS : NUDGE_MS);
    const patience = IDLE_MIN_MS + Math.random() * (IDLE_MAX_MS - IDLE_MIN_MS);
    const free = Math.max(this.since, this.askedAt);
    const idleAt = this.unasked < MAX_UNASKED ? free + patience * (1 + this.unasked) : never;
    const at = Math.min(nudgeAt, idleAt);
    if (at === never) return;
    const kind = nudgeAt <= idleAt ? 'nudge' : 'idle';
    this.timer = setTimeout(() => this.end(kind), Math.max(0, at - Date.now())).unref();
  }

  stop(): void {
    clearTimeout(this.timer);
  }
}
