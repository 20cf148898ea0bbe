/** Tracks whether the companion is in a chat. She stays busy for a while after the last turn. */
export class BusyTracker {
  private turns = 0;
  private hold: NodeJS.Timeout | undefined;
  private value = false;

  constructor(
    private readonly holdMs: number,
    private readonly onChange: (isBusy: boolean) => void,
  ) {}

  get isBusy(): boolean {
    return this.value;
  }

  begin(): void {
    this.turns++;
    clearTimeout(this.hold);
    this.set(true);
  }

  end(): void {
    if (this.turns === 0 || --this.turns > 0) return;
    this.hold = setTimeout(() => this.set(false), this.holdMs).unref();
  }

  dispose(): void {
    clearTimeout(this.hold);
  }

  private set(value: boolean): void {
    if (value === this.value) return;
    this.value = value;
    this.onChange(value);
  }
}
