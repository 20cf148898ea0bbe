import type { TurnKind } from './prompt';

type QueuedKind = Exclude<TurnKind, 'over'>;

/** Highest priority first. */
const PRIORITY: readonly QueuedKind[] = ['reply', 'move', 'nudge', 'idle'];

/** Runs a companion's turns one after the other. */
export class TurnQueue {
  private readonly waiting = new Set<QueuedKind>();
  private isRunning = false;

  constructor(
    /** Never rejects. */
    private readonly run: (kind: QueuedKind) => Promise<void>,
    /** Called when the queue is empty. */
    private readonly onEmpty: () => void,
  ) {}

  add(kind: QueuedKind): void {
    this.waiting.add(kind);
    if (!this.isRunning) void this.runAll();
  }

  clear(): void {
    this.waiting.clear();
  }

  private async runAll(): Promise<void> {
    this.isRunning = true;
    for (;;) {
      const next = PRIORITY.find((kind) => this.waiting.has(kind));
      if (!next) break;
      this.waiting.delete(next);
      await this.run(next);
    }
    this.isRunning = false;
    this.onEmpty();
  }
}
