import { normalizeTokens } from '../hearing/echo';

/** A user says "yes" again and again; a longer sentence comes from a television or an echo. */
const LONG_WORDS = 3;
const MOST_TIMES = 2;

interface Ways {
  /** The user goes on talking, or somebody still thinks about what they wrote. */
  isTooEarly: () => boolean;
  /** The companions think about what was said last. */
  isBeingAnswered: () => boolean;
  say: (text: string) => void;
}

/** Keeps what was heard of the user until there is a pause to answer it in. */
export class UserWords {
  private kept: string[] = [];
  private last = '';
  private times = 0;

  constructor(private readonly ways: Ways) {}

  hear(text: string): void {
    if (!this.isOldNews(text)) this.kept.push(text);
    this.handOn();
  }

  handOn(): void {
    if (this.kept.length === 0 || this.ways.isTooEarly()) return;
    const text = this.kept.join(' ');
    this.kept = [];
    this.ways.say(text);
  }

  /** Whether it only repeats the line before, which is being answered, or never ends. */
  private isOldNews(text: string): boolean {
    const words = normalizeTokens(text);
    const line = words.join(' ');
    this.times = line === this.last ? this.times + 1 : 1;
    this.last = line;
    if (this.times === 1) return false;
    return this.ways.isBeingAnswered() || (words.length >= LONG_WORDS && this.times > MOST_TIMES);
  }
}
