import type { Lifetime } from '../../link/lifetime';

const ASK_AFTER_MS = 600_000;
const COUNTDOWN_S = 10;
/** Longer, because a user who talks without mouse and keyboard may be across the room. */
const REST_COUNTDOWN_S = 60;
/** How long mouse and keyboard may rest. A television can answer aloud for the user. */
const MAX_REST_MS = 3 * 3_600_000;
const CHECK_REST_MS = 60_000;

interface Callbacks {
  /** The seconds left to answer the question; `null` hides it. */
  show: (secondsLeft: number | null) => void;
  onGone: () => void;
  /** The user is certainly there, because they share their screen. */
  isPresent: () => boolean;
  /** The user plays, maybe with a controller, which doesn't count as mouse or keyboard. */
  isPlaying: () => boolean;
  /** Returns for how long the user has used no mouse or keyboard, nor moved in a game. */
  restedMs: () => Promise<number>;
}

/**
 * Asks whether the user is still there: after ten minutes of silence in which they haven't played
 * either, and after three hours without mouse and keyboard.
 */
export class Presence {
  private cancel = () => {};
  private lastSeenAt = 0;
  /** Whether only mouse and keyboard answer the question. */
  private needsInput = false;

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {}

  /**
   * Restarts the ten minutes, because the user has done something. `isCertain` excludes what a
   * television can do.
   */
  note(isCertain: boolean): void {
    if (this.needsInput && !isCertain) return;
    this.needsInput = false;
    this.cancel();
    this.lastSeenAt = Date.now();
    this.callbacks.show(null);
    this.cancel = this.life.after(ASK_AFTER_MS, () => void this.ask());
  }

  /** Checks the time after the computer slept: the timer may have slept too. */
  wake(): void {
    if (Date.now() - this.lastSeenAt < ASK_AFTER_MS) return;
    this.cancel();
    void this.ask();
  }

  /** Asks the user, unless they are playing: they can't see the question from a game. */
  private async ask(): Promise<void> {
    const { lastSeenAt } = this;
    const restedMs = await this.playerRestedMs();
    if (lastSeenAt !== this.lastSeenAt || this.needsInput) return;
    const leftMs = ASK_AFTER_MS - restedMs;
    if (leftMs > 0) this.cancel = this.life.after(leftMs, () => void this.ask());
    else this.countDown(COUNTDOWN_S);
  }

  /** Returns for how long a user in a game has done nothing, or `Infinity` without a game. */
  private async playerRestedMs(): Promise<number> {
    const { isPlaying, restedMs } = this.callbacks;
    return isPlaying() ? this.life.during(restedMs()) : Number.POSITIVE_INFINITY;
  }

  /** Watches mouse and keyboard until the call ends. */
  async watchInput(): Promise<void> {
    const { isPresent, isPlaying, restedMs } = this.callbacks;
    let busyAt = Date.now();
    for (;;) {
      await this.life.sleep(this.needsInput ? 1000 : CHECK_REST_MS);
      if (isPresent() || isPlaying()) busyAt = Date.now();
      const hasRested = Math.min(await restedMs(), Date.now() - busyAt) >= MAX_REST_MS;
      if (hasRested === this.needsInput) continue;
      if (hasRested) {
        this.needsInput = true;
        this.cancel();
        this.countDown(REST_COUNTDOWN_S);
      } else this.note(true);
    }
  }

  private countDown(seconds: number): void {
    if (this.callbacks.isPresent()) {
      this.note(true);
      return;
    }
    this.callbacks.show(seconds);
    if (seconds === 0) void this.leave();
    else this.cancel = this.life.after(1000, () => this.countDown(seconds - 1));
  }

  /** Ends the call, unless the user has played while the question was shown. */
  private async leave(): Promise<void> {
    if ((await this.playerRestedMs()) < COUNTDOWN_S * 1000) this.note(true);
    else this.callbacks.onGone();
  }
}
