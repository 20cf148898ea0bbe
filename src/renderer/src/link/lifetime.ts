/**
 * A period of time, such as a dialog's, and everything that ends with it. After the end, its timers
 * don't fire and its promises never settle.
 */
export class Lifetime {
  private readonly endings = new Set<() => void>();
  private readonly controller = new AbortController();

  get signal(): AbortSignal {
    return this.controller.signal;
  }

  get isOver(): boolean {
    return this.signal.aborted;
  }

  end(): void {
    if (this.isOver) return;
    this.controller.abort();
    for (const end of this.endings) end();
    this.endings.clear();
  }

  /**
   * Runs `end` when this lifetime ends, or at once if it has. Returns a function that cancels it.
   */
  atEnd(end: () => void): () => void {
    if (this.isOver) end();
    else this.endings.add(end);
    return () => void this.endings.delete(end);
  }

  after(ms: number, run: () => void): () => void {
    if (this.isOver) return () => {};
    const cancel = () => {
      clearTimeout(timer);
      removeEnding();
    };
    const timer = setTimeout(() => {
      removeEnding();
      run();
    }, ms);
    const removeEnding = this.atEnd(() => clearTimeout(timer));
    return cancel;
  }

  sleep(ms: number): Promise<void> {
    return new Promise((resolve) => void this.after(ms, resolve));
  }

  during<Answer>(answer: Promise<Answer>): Promise<Answer> {
    return new Promise((resolve, reject) => {
      answer.then(
        (value) => !this.isOver && resolve(value),
        (error) => !this.isOver && reject(error),
      );
    });
  }
}
