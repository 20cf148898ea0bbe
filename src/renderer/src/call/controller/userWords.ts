import { normalizeTokens } from '../hearing/echo';
import { isMuchQuieter } from '../hearing/loudness';
import type { Span, Utterance } from '../hearing/types';

interface Callbacks {
  /** The user is still talking, or a written line is still being answered. */
  isTooEarly: () => boolean;
  /** The user's last line isn't answered yet. */
  isBeingAnswered: () => boolean;
  /** A companion is answering or speaking. */
  isAnswerOpen: () => boolean;
  /** The user tells a companion to stop. */
  isStop: (text: string) => boolean;
  /** `span` reaches from the first to the last of these words. */
  say: (text: string, span: Span) => void;
}

/** Collects what the user says until there is a pause for an answer. */
export class UserWords {
  private parts: { text: string; span: Utterance }[] = [];
  private last = '';
  /** How loud the last line was. */
  private saidDb = Number.NEGATIVE_INFINITY;

  constructor(private readonly callbacks: Callbacks) {}

  /** Returns how loud the words were that are being answered or will be next; `null` if none. */
  get answeredDb(): number | null {
    const levels = this.parts.map(({ span }) => span.db);
    if (this.callbacks.isAnswerOpen()) levels.push(this.saidDb);
    return levels.length > 0 ? Math.max(...levels) : null;
  }

  hear(text: string, span: Utterance): void {
    if (!this.isRepeated(text)) this.parts.push({ text, span });
    // Long parts take longer to transcribe, so they can arrive late.
    this.parts.sort((a, b) => a.span.t0 - b.span.t0);
    this.handOn();
  }

  /**
   * Sends the words. Those that are much quieter wait until the others are answered, because they
   * may come from a television. "Stop" never waits.
   */
  handOn(): void {
    const { answeredDb } = this;
    if (answeredDb === null || this.callbacks.isTooEarly()) return;
    const from = this.parts.findIndex(
      ({ text, span }) => !isMuchQuieter(span.db, answeredDb) || this.callbacks.isStop(text),
    );
    const parts = from < 0 ? [] : this.parts.splice(from);
    const [first] = parts;
    const last = parts.at(-1);
    if (!first || !last) return;
    this.saidDb = Math.max(...parts.map(({ span }) => span.db));
    const text = parts.map((part) => part.text).join(' ');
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
