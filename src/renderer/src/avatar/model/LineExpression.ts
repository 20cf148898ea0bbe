import type { Emotion } from '#shared/faces/emotions';

/** Shows the emotion of a line while it is spoken, and for half as long again. */
export class LineExpression {
  private shown: Emotion | undefined;
  private last: Emotion | null | undefined;
  private speaks = false;
  private since = 0;
  private reset: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly show: (emotion: Emotion | null) => void) {}

  update(emotion: Emotion | null | undefined, speaks: boolean): void {
    const now = performance.now();
    const begins = speaks && !this.speaks;
    const ends = !speaks && this.speaks;
    const isNew = emotion !== this.last;
    this.last = emotion;
    this.speaks = speaks;

    if (begins) this.beginLine(now);
    if (emotion && emotion !== this.shown && (isNew || begins)) {
      this.beginLine(now);
      this.shown = emotion;
      this.show(emotion);
    }
    if (ends && this.shown) this.reset = setTimeout(() => this.relax(), (now - this.since) / 2);
  }

  end(): void {
    clearTimeout(this.reset);
  }

  private beginLine(now: number): void {
    clearTimeout(this.reset);
    this.since = now;
  }

  private relax(): void {
    this.shown = undefined;
    this.show(null);
  }
}
