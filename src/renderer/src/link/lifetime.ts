/**
 * How long something lasts, and what ends with it. Once it is over, its timers never ring, and code
 * that waits here never goes on.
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

  /** Has `end` run when this is over, or at once if it is. The answer takes it back. */
  atEnd(end: () => void): () => void {
    if (this.isOver) end();
    else this.endings.add(end);
    return () => void this.endings.delete(end);
  }

  after(ms: number, run: () => void): () => void {
    if (this.isOver) return () => {};
    const cancel = () => {
      clearTimeout(timer);
      forget();
    };
    const timer = setTimeout(() => {
      forget();
      run();
    }, ms);
    const forget = this.atEnd(() => clearTimeout(timer));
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
