import { normalizeTokens } from '../hearing/echo';
import type { Span } from '../hearing/types';

/** A user says "yes" again and again; a longer sentence comes from a television or an echo. */
const LONG_WORDS = 3;
const MAX_TIMES = 2;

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
  private times = 0;

  constructor(private readonly callbacks: Callbacks) {}

  hear(text: string, span: Span): void {
    if (!this.isOldNews(text)) this.kept.push({ text, span });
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

  /** Whether it only repeats the line before, which is being answered, or never ends. */
  private isOldNews(text: string): boolean {
    const words = normalizeTokens(text);
    const line = words.join(' ');
    this.times = line === this.last ? this.times + 1 : 1;
    this.last = line;
    if (this.times === 1) return false;
    return (
      this.callbacks.isBeingAnswered() || (words.length >= LONG_WORDS && this.times > MAX_TIMES)
    );
  }
}
