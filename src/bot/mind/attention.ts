/** Why she thinks: something happened, nothing did for a while, or she may have made a promise. */
export type Reason = 'news' | 'quiet' | 'promise';

/** How long it must be quiet before she starts something by herself. */
const QUIET_MS = [90, 180, 360, 600, 900].map((seconds) => seconds * 1000);
/** After this many thoughts without being spoken to, she ignores events. */
const MAX_ALONE = 10;
/** After `MAX_ALONE`, guests get one answer in this time, since the player pays for each. */
const GUEST_MS = 30_000;

/** Decides when she thinks. No model is asked between thoughts. */
export class Attention {
  private next: { at: number; reason: Reason; timer: NodeJS.Timeout } | undefined;
  private thought: Promise<void> = Promise.resolve();
  private isHeld = false;
  private unaddressed = 0;
  /** Runs until a guest gets the next answer of a long talk. */
  private guestTimer: NodeJS.Timeout | undefined;
  private quiet = 0;

  constructor(
    private readonly think: (reason: Reason) => Promise<void>,
    /** Whether she may start something by herself now. */
    private readonly isFree: () => boolean,
  ) {}

  /**
   * Notes that somebody speaks to her. Each line restarts the wait, because people often send two
   * or three.
   */
  onSpeech(ms: number): void {
    this.unaddressed = 0;
    this.quiet = 0;
    this.plan(ms, 'news');
  }

  /**
   * Plans a thought, unless an earlier one is planned. One for a quiet moment doesn't count: she may
   * skip it.
   */
  planThought(ms: number, reason: Reason = 'news'): void {
    const { next } = this;
    if (!next || next.reason === 'quiet' || next.at > Date.now() + ms) this.plan(ms, reason);
  }

  /** Whether she answers guests less often, since the player hasn't spoken for long. */
  get isTired(): boolean {
    return this.unaddressed >= MAX_ALONE;
  }

  /** Allows one more thought, since the player waits to hear of something. */
  allowThought(): void {
    this.unaddressed = Math.min(this.unaddressed, MAX_ALONE - 1);
  }

  /** Notes that a guest speaks to her. */
  onGuestSpeech(ms: number): void {
    if (!this.isTired) {
      this.planThought(ms);
      return;
    }
    this.guestTimer ??= setTimeout(() => {
      this.guestTimer = undefined;
      this.allowThought();
      this.planThought(0);
    }, GUEST_MS);
  }

  hold(): void {
    this.isHeld = true;
    clearTimeout(this.next?.timer);
    this.next = undefined;
  }

  resume(ms: number): void {
    this.isHeld = false;
    this.plan(ms, 'news');
  }

  private plan(ms: number, reason: Reason): void {
    clearTimeout(this.next?.timer);
    if (this.isHeld) return;
    const timer = setTimeout(() => {
      this.next = undefined;
      this.thought = this.thought.then(() => this.runThought(reason));
    }, ms);
    this.next = { at: Date.now() + ms, reason, timer };
  }

  private async runThought(reason: Reason): Promise<void> {
    if (this.isHeld) return;
    if (reason !== 'quiet') {
      if (++this.unaddressed <= MAX_ALONE) await this.think(reason);
    } else if (this.isFree()) {
      this.unaddressed = 0;
      this.quiet++;
      await this.think(reason);
    }
    this.planThought(QUIET_MS[this.quiet] ?? 900_000, 'quiet');
  }
}
