import type { Lifetime } from '../../link/lifetime';

const TICK_MS = 1000;
const NUDGE_MS = [5000, 60_000] as const;
/** How long a companion waits for the answer to her question. */
const QUESTION_MS = [5000, 15_000] as const;
const MAX_BACKOFF = 8;
/** A timer that is later than this means that the computer slept. */
const ASLEEP_MS = 120_000;

export const isQuestion = (line: string): boolean => /[?？]["'”’»)\]}」』）\s]*$/.test(line);

interface Callbacks {
  /** The user or a companion speaks, or is about to. */
  isBusy: () => boolean;
  /** The setting for conversation starters is on. */
  isWelcome: () => boolean;
  /** Asks a companion to start a conversation. Resolves to whether she has spoken. */
  nudge: (quietMs: number, awaitingAnswer: boolean) => Promise<boolean>;
  /** Called after the computer slept for this long. */
  onSlept: (ms: number) => void;
}

/** Lets a companion speak when the call has been quiet for a while. */
export class Silence {
  private quietSince = Date.now();
  private waitMs = 0;
  /** How many times in a row no companion had anything to say. */
  private misses = 0;
  private question: 'none' | 'open' | 'followed up' = 'none';
  private isNudging = false;

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {}

  watch(): void {
    this.restart();
    this.tick();
  }

  /** A companion has started a line. */
  noteLine(text: string): void {
    const isAsking = isQuestion(text);
    if (isAsking !== (this.question !== 'none')) this.question = isAsking ? 'open' : 'none';
  }

  noteAnswer(): void {
    this.question = 'none';
  }

  private restart(): void {
    const isAsking = this.question === 'open' && this.misses === 0;
    const [min, max] = isAsking ? QUESTION_MS : NUDGE_MS;
    this.quietSince = Date.now();
    this.waitMs = min + Math.random() * (max - min);
  }

  private tick(): void {
    const startedAt = Date.now();
    this.life.after(TICK_MS, () => {
      const lateMs = Date.now() - startedAt - TICK_MS;
      if (lateMs > ASLEEP_MS) {
        this.restart();
        this.callbacks.onSlept(lateMs);
      }
      // A companion who was asked to speak may still stay quiet, so don't count her as busy.
      if (!this.isNudging) {
        if (this.callbacks.isBusy()) {
          this.misses = 0;
          this.restart();
        } else if (this.callbacks.isWelcome()) this.nudgeIfQuiet();
      }
      this.tick();
    });
  }

  private nudgeIfQuiet(): void {
    const quietMs = Date.now() - this.quietSince;
    if (quietMs < this.waitMs * Math.min(MAX_BACKOFF, 2 ** this.misses)) return;
    const awaitingAnswer = this.question === 'open' && this.misses === 0;
    if (awaitingAnswer) this.question = 'followed up';
    this.isNudging = true;
    void this.callbacks.nudge(quietMs, awaitingAnswer).then((hasSpoken) => {
      this.isNudging = false;
      this.misses = hasSpoken ? 0 : this.misses + 1;
      this.restart();
    });
  }
}
