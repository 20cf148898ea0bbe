import type { Emotion } from '#shared/faces/emotions';

/** Shows the emotion of a line while it is spoken, and then for half of that time. */
export class LineExpression {
  private shown: Emotion | undefined;
  private last: Emotion | null | undefined;
  private isSpeaking = false;
  private startedAt = 0;
  private reset: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly show: (emotion: Emotion | null) => void) {}

  update(emotion: Emotion | null | undefined, isSpeaking: boolean): void {
    const now = performance.now();
    const hasStarted = isSpeaking && !this.isSpeaking;
    const hasEnded = !isSpeaking && this.isSpeaking;
    const isNew = emotion !== this.last;
    this.last = emotion;
    this.isSpeaking = isSpeaking;

    if (hasStarted) this.beginLine(now);
    if (emotion && emotion !== this.shown && (isNew || hasStarted)) {
      this.beginLine(now);
      this.shown = emotion;
      this.show(emotion);
    }
    if (hasEnded && this.shown)
      this.reset = setTimeout(() => this.relax(), (now - this.startedAt) / 2);
  }

  end(): void {
    clearTimeout(this.reset);
  }

  private beginLine(now: number): void {
    clearTimeout(this.reset);
    this.startedAt = now;
  }

  private relax(): void {
    this.shown = undefined;
    this.show(null);
  }
}
