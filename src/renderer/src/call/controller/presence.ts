import type { Lifetime } from '../../link/lifetime';

const ASK_AFTER_MS = 600_000;
const COUNTDOWN_S = 10;

interface Callbacks {
  /** Seconds that the user has left to answer; null for no question. */
  show: (secondsLeft: number | null) => void;
  onGone: () => void;
  /** The user is busy with something that they share. */
  isSure: () => boolean;
}

/** Asks after ten quiet minutes whether the user is still there. */
export class Presence {
  private cancel = () => {};
  private notedAt = 0;

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {}

  /** The user is there: the ten minutes begin anew. */
  note(): void {
    this.cancel();
    this.notedAt = Date.now();
    this.callbacks.show(null);
    this.cancel = this.life.after(ASK_AFTER_MS, () => this.countDown(COUNTDOWN_S));
  }

  /** The computer has slept, and with it, on some systems, the timer. */
  wake(): void {
    if (Date.now() - this.notedAt < ASK_AFTER_MS) return;
    this.cancel();
    this.countDown(COUNTDOWN_S);
  }

  private countDown(seconds: number): void {
    if (this.callbacks.isSure()) {
      this.note();
      return;
    }
    this.callbacks.show(seconds);
    if (seconds === 0) this.callbacks.onGone();
    else this.cancel = this.life.after(1000, () => this.countDown(seconds - 1));
  }
}
