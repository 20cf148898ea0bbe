import { logger } from './log';

/** The listeners to one event. If one throws, the others are still notified. */
export class Listeners<T> {
  private readonly all = new Set<(value: T) => void>();

  constructor(private readonly event: string) {}

  /**
   * Notifies `listener` of `past` events and all later ones, until the returned function is called.
   */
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
