/** Counts why the companion didn't speak, each reason once for every line that was due. */
export class IdleWindowStats {
  private seen: Set<string> | null = null;

  constructor(private readonly count: (key: string) => void) {}

  due(): void {
    if (this.seen) return;
    this.seen = new Set();
    this.count('idle_due');
  }

  skip(reason: string): void {
    if (!this.seen || this.seen.has(reason)) return;
    this.seen.add(reason);
    this.count(`idle_skip_${reason}`);
  }

  attempted(result: string): void {
    this.seen = null;
    this.count('idle_attempted');
    this.count(result === 'shown' ? 'idle_shown' : `idle_none_${result}`);
  }

  reset(): void {
    this.seen = null;
  }
}
