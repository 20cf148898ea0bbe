import type { Lifetime } from '../../link/lifetime';

const TICK_MS = 1000;
const NUDGE_MS = [5000, 60_000] as const;
/** How long somebody waits who has asked something. */
const QUESTION_MS = [5000, 15_000] as const;
const MAX_BACKOFF = 8;
/** No timer is so late unless the computer slept. */
const ASLEEP_MS = 120_000;

export const isQuestion = (line: string): boolean => /[?？]["'”’»)\]}」』）\s]*$/.test(line);

interface Callbacks {
  /** Somebody speaks, or is about to. */
  isBusy: () => boolean;
  /** The user likes companions to begin. */
  isWelcome: () => boolean;
  /** Lets a companion speak up; whether she did. */
  nudge: (quietMs: number, awaitingAnswer: boolean) => Promise<boolean>;
  /** The computer slept for so long. */
  onSlept: (ms: number) => void;
}

/** Watches for a call falling quiet, and lets a companion say something then. */
export class Silence {
  private since = Date.now();
  private waitMs = 0;
  /** How often in a row nobody had anything to say. */
  private shrugs = 0;
  private question: 'none' | 'open' | 'followed up' = 'none';
  private isNudging = false;

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {}

  watch(): void {
    this.begin();
    this.tick();
  }

  /** A companion begins a line. */
  noteLine(text: string): void {
    const asks = isQuestion(text);
    if (asks !== (this.question !== 'none')) this.question = asks ? 'open' : 'none';
  }

  /** The user has said something. */
  noteAnswer(): void {
    this.question = 'none';
  }

  private begin(): void {
    const isAsking = this.question === 'open' && this.shrugs === 0;
    const [min, max] = isAsking ? QUESTION_MS : NUDGE_MS;
    this.since = Date.now();
    this.waitMs = min + Math.random() * (max - min);
  }

  private tick(): void {
    const begun = Date.now();
    this.life.after(TICK_MS, () => {
      const lateMs = Date.now() - begun - TICK_MS;
      if (lateMs > ASLEEP_MS) {
        this.begin();
        this.callbacks.onSlept(lateMs);
      }
      // She may be about to say something, which is no conversation yet.
      if (!this.isNudging) {
        if (this.callbacks.isBusy()) {
          this.shrugs = 0;
          this.begin();
        } else if (this.callbacks.isWelcome()) this.mayNudge();
      }
      this.tick();
    });
  }

  private mayNudge(): void {
    const quietMs = Date.now() - this.since;
    if (quietMs < this.waitMs * Math.min(MAX_BACKOFF, 2 ** this.shrugs)) return;
    const awaitingAnswer = this.question === 'open' && this.shrugs === 0;
    if (awaitingAnswer) this.question = 'followed up';
    this.isNudging = true;
    void this.callbacks.nudge(quietMs, awaitingAnswer).then((hasSpoken) => {
      this.isNudging = false;
      this.shrugs = hasSpoken ? 0 : this.shrugs + 1;
      this.begin();
    });
  }
}
