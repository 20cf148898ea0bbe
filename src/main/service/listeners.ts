import { logger } from './log';

/** Who wants to hear of an event. One that fails keeps nobody else from hearing. */
export class Listeners<T> {
  private readonly all = new Set<(value: T) => void>();

  constructor(private readonly event: string) {}

  /** Tells `listener` of what has happened already, and of all to come until the answer is called. */
  add(listener: (value: T) => void, past: readonly T[] = []): () => void {
    for (const value of past) this.notifyOne(listener, value);
    this.all.add(listener);
    return () => void this.all.delete(listener);
  }

  notify(value: T): void {
    for (const listener of this.all) this.notifyOne(listener, value);
  }

  private notifyOne(listener: (value: T) => void, value: T): void {
    try {
      listener(value);
    } catch (error) {
      logger.warn(`a listener to "${this.event}" failed: ${(error as Error).message}`);
    }
  }
}
