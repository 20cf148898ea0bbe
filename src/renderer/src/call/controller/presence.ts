import type { Lifetime } from '../../link/lifetime';

const ASK_AFTER_MS = 600_000;
const COUNTDOWN_S = 10;

interface Callbacks {
  /** The seconds left to answer the question; `null` hides it. */
  show: (secondsLeft: number | null) => void;
  onGone: () => void;
  /** The user is certainly there, because they share their screen. */
  isPresent: () => boolean;
}

/** Asks after ten minutes of silence whether the user is still there. */
export class Presence {
  private cancel = () => {};
  private lastSeenAt = 0;

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {}

  /** Restarts the ten minutes, because the user has done something. */
  note(): void {
    this.cancel();
    this.lastSeenAt = Date.now();
    this.callbacks.show(null);
    this.cancel = this.life.after(ASK_AFTER_MS, () => this.countDown(COUNTDOWN_S));
  }

  /** Checks the time after the computer slept: the timer may have slept too. */
  wake(): void {
    if (Date.now() - this.lastSeenAt < ASK_AFTER_MS) return;
    this.cancel();
    this.countDown(COUNTDOWN_S);
  }

  private countDown(seconds: number): void {
    if (this.callbacks.isPresent()) {
      this.note();
      return;
    }
    this.callbacks.show(seconds);
    if (seconds === 0) this.callbacks.onGone();
    else this.cancel = this.life.after(1000, () => this.countDown(seconds - 1));
  }
}
