import { normalizeTokens } from '../hearing/echo';
import type { Span } from '../hearing/types';

interface Callbacks {
  /** The user is still talking, or a written line is still being answered. */
  isTooEarly: () => boolean;
  /** The user's last line isn't answered yet. */
  isBeingAnswered: () => boolean;
  /** `span` reaches from the first to the last of these words. */
  say: (text: string, span: Span) => void;
}

/** Collects what the user says until there is a pause for an answer. */
export class UserWords {
  private parts: { text: string; span: Span }[] = [];
  private last = '';

  constructor(private readonly callbacks: Callbacks) {}

  hear(text: string, span: Span): void {
    if (!this.isRepeated(text)) this.parts.push({ text, span });
    // Long parts take longer to transcribe, so they can arrive late.
    this.parts.sort((a, b) => a.span.t0 - b.span.t0);
    this.handOn();
  }

  handOn(): void {
    const [first] = this.parts;
    const last = this.parts.at(-1);
    if (!first || !last || this.callbacks.isTooEarly()) return;
    const text = this.parts.map((part) => part.text).join(' ');
    this.parts = [];
    this.callbacks.say(text, { t0: first.span.t0, t1: last.span.t1 });
  }

  /** Whether this only repeats the last line, which is still being answered. */
  private isRepeated(text: string): boolean {
    const line = normalizeTokens(text).join(' ');
    const isSame = line === this.last;
    this.last = line;
    return isSame && this.callbacks.isBeingAnswered();
  }
}
