import { loggerFor } from '../../main/service/log';

const log = loggerFor('errands');

type Work<T> = (signal: AbortSignal) => Promise<T>;

/**
 * What can't wait for the end of a deed, such as going to bed when the player does. The deed is
 * broken off for it, and begins anew afterwards.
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

  /** Does a deed, and before it and in between whatever can't wait. */
  async between<T>(deed: Work<T>, signal: AbortSignal): Promise<T> {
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
        // One that went wrong must not keep her from all else.
        log.warn(String((error as Error).stack));
      }
      this.waiting.shift();
    }
  }
}
