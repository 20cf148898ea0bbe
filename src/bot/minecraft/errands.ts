import { loggerFor } from '../../main/service/log';

const log = loggerFor('errands');

type Work<T> = (signal: AbortSignal) => Promise<T>;

/**
 * Urgent tasks, such as going to bed when the player does. They interrupt the current deed, which
 * then starts again.
 */
export class Errands {
  private interruption = new AbortController();
  private readonly waiting: Work<void>[] = [];

  get arePending(): boolean {
    return this.waiting.length > 0;
  }

  add(errand: Work<void>): void {
    this.waiting.push(errand);
    this.interruption.abort();
    this.interruption = new AbortController();
  }

  /** Runs a deed, and all urgent tasks before it or between its attempts. */
  async interleave<T>(deed: Work<T>, signal: AbortSignal): Promise<T> {
    for (;;) {
      await this.run(signal);
      const { signal: interrupted } = this.interruption;
      try {
        return await deed(AbortSignal.any([signal, interrupted]));
      } catch (error) {
        signal.throwIfAborted();
        if (!interrupted.aborted) throw error;
      }
    }
  }

  async run(signal: AbortSignal): Promise<void> {
    for (let errand = this.waiting[0]; errand; errand = this.waiting[0]) {
      try {
        await errand(signal);
      } catch (error) {
        signal.throwIfAborted();
        // A failed task must not stop the others.
        log.warn(String((error as Error).stack));
      }
      this.waiting.shift();
    }
  }
}
