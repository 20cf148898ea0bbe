import { loggerFor } from '../../main/service/log';

const log = loggerFor('errands');

type Work<T> = (signal: AbortSignal) => Promise<T>;

interface Errand {
  work: Work<void>;
  /** Whether she first goes to somebody who calls her, because this task may take minutes. */
  canWait: boolean;
  /** Whether she was told to wait before she could do it. */
  isHeld?: boolean;
}

/**
 * Urgent tasks, such as going to bed when the player does. They interrupt the current deed, which
 * then starts again.
 */
export class Errands {
  private interruption = new AbortController();
  private waiting: readonly Errand[] = [];

  get arePending(): boolean {
    return this.waiting.some(({ isHeld }) => !isHeld);
  }

  /** Leaves the tasks that can wait until `release`. Returns whether there are any. */
  hold(): boolean {
    this.waiting = this.waiting.map((errand) => ({ ...errand, isHeld: errand.canWait }));
    return this.waiting.some(({ isHeld }) => isHeld);
  }

  release(): void {
    this.waiting = this.waiting.map((errand) => ({ ...errand, isHeld: false }));
  }

  add(work: Work<void>, canWait = false): void {
    this.waiting = [...this.waiting, { work, canWait }];
    this.interruption.abort();
    this.interruption = new AbortController();
  }

  /**
   * Runs a deed, and all urgent tasks before it or between its attempts. With `isUrgent`, it starts
   * before those that can wait.
   */
  async interleave<T>(deed: Work<T>, signal: AbortSignal, isUrgent = false): Promise<T> {
    this.release();
    for (let isFirst = isUrgent; ; isFirst = false) {
      await this.run(signal, isFirst);
      const { signal: interrupted } = this.interruption;
      try {
        return await deed(AbortSignal.any([signal, interrupted]));
      } catch (error) {
        signal.throwIfAborted();
        if (!interrupted.aborted) throw error;
      }
    }
  }

  async run(signal: AbortSignal, leavesPatient = false): Promise<void> {
    const findNext = () =>
      this.waiting.find(({ canWait, isHeld }) => !isHeld && !(leavesPatient && canWait));
    for (let errand = findNext(); errand; errand = findNext()) {
      try {
        await errand.work(signal);
      } catch (error) {
        signal.throwIfAborted();
        // A failed task must not stop the others.
        log.warn(String((error as Error).stack));
      }
      const done = errand;
      this.waiting = this.waiting.filter(({ work }) => work !== done.work);
    }
  }
}
