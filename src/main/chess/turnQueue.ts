import type { TurnKind } from './prompt';

type Waiting = Exclude<TurnKind, 'over'>;

/** Whoever was spoken to answers before anything else. */
const ORDER: readonly Waiting[] = ['reply', 'move', 'nudge', 'idle'];

/** Runs a companion's turns one after the other. */
export class TurnQueue {
  private readonly waiting = new Set<Waiting>();
  private isRunning = false;

  constructor(
    /** Never rejects. */
    private readonly run: (kind: Waiting) => Promise<void>,
    /** Nothing waits any more. */
    private readonly rest: () => void,
  ) {}

  add(kind: Waiting): void {
    this.waiting.add(kind);
    if (!this.isRunning) void this.work();
  }

  clear(): void {
    this.waiting.clear();
  }

  private async work(): Promise<void> {
    this.isRunning = true;
    for (;;) {
      const next = ORDER.find((kind) => this.waiting.has(kind));
      if (!next) break;
      this.waiting.delete(next);
      await this.run(next);
    }
    this.isRunning = false;
    this.rest();
  }
}
