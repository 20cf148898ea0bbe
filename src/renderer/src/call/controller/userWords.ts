import { normalizeTokens } from '../hearing/echo';
import type { Span } from '../hearing/types';

interface Callbacks {
  /** The user goes on talking, or somebody still thinks about what they wrote. */
  isTooEarly: () => boolean;
  /** The companions think about what was said last. */
  isBeingAnswered: () => boolean;
  /** `span`: from the first of these words to the last. */
  say: (text: string, span: Span) => void;
}

/** Keeps what was heard of the user until there is a pause to answer it in. */
export class UserWords {
  private kept: { text: string; span: Span }[] = [];
  private last = '';

  constructor(private readonly callbacks: Callbacks) {}

  hear(text: string, span: Span): void {
    if (!this.isRepeated(text)) this.kept.push({ text, span });
    // A long part takes longer to recognise than the short one after it.
    this.kept.sort((a, b) => a.span.t0 - b.span.t0);
    this.handOn();
  }

  handOn(): void {
    const [first] = this.kept;
    const last = this.kept.at(-1);
    if (!first || !last || this.callbacks.isTooEarly()) return;
    const text = this.kept.map((part) => part.text).join(' ');
    this.kept = [];
    this.callbacks.say(text, { t0: first.span.t0, t1: last.span.t1 });
  }

  /** Whether it only repeats the line before, which is still being answered. */
  private isRepeated(text: string): boolean {
    const line = normalizeTokens(text).join(' ');
    const isSame = line === this.last;
    this.last = line;
    return isSame && this.callbacks.isBeingAnswered();
  }
}
