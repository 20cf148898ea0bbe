import { type Punctuation, toBubble } from '../../main/talk/bubble';
import { withoutOwnName } from '../../main/talk/ownName';
import { ReplyGate, tidyLine } from '../../main/talk/sentences';

/** Nobody reads a longer speech while playing. */
const MAX_LINES = 3;
const TYPING_MS = 250;
const TYPING_MS_A_LETTER = 25;
const MAX_TYPING_MS = 2500;

/** Some models go on with what the next message might tell them. */
const IMITATION = /^\s*\*\s/;

/** "(nods) sure": in a game, her body does that. */
const ASIDE = /^\s*[(（][^()（）]{1,40}[)）]\s*/;

interface Manner {
  name: string;
  punctuation: Punctuation;
  /** Takes as long as somebody who types. */
  types: boolean;
}

/** A line as it is said in a game, where marks and pictures show as they are written; empty for none. */
export function toLine(written: string, { name, punctuation }: Omit<Manner, 'types'>): string {
  const own = withoutOwnName(written.trim(), name);
  if (IMITATION.test(own)) return '';
  return toBubble(toBubble(own.replace(ASIDE, ''), 'spoken'), punctuation);
}

/** What she says in one reply: each line as soon as it is whole. */
export class Speech {
  readonly said: string[] = [];
  private readonly gate = new ReplyGate();
  private open = '';
  /** When her last line was said. */
  private at = performance.now();
  private saying: Promise<void> = Promise.resolve();

  constructor(
    private readonly manner: Manner,
    private readonly signal: AbortSignal,
    /** Gets the line as it was written, too: it may name a face. */
    private readonly say: (line: string, written: string) => void,
  ) {}

  hear(text: string): void {
    const lines = (this.open + text).split('\n');
    this.open = lines.pop() ?? '';
    for (const line of lines) this.add(line);
  }

  /** Settles when all has been said, or she was interrupted. */
  end(cutOff: boolean): Promise<void> {
    this.add(this.open, cutOff);
    return this.saying;
  }

  private add(written: string, cutOff = false): void {
    const line = toLine(tidyLine(written, this.gate, cutOff), this.manner);
    if (!line) return;
    this.saying = this.saying.then(async () => {
      if (this.said.length === MAX_LINES) return;
      const typing = this.manner.types ? typingTime(line) : 0;
      const ms = this.at + typing - performance.now();
      if (ms > 0) await new Promise((resolve) => setTimeout(resolve, ms));
      if (this.signal.aborted) return;
      this.at = performance.now();
      this.said.push(line);
      this.say(line, written);
    });
  }
}

/** She has typed while she thought. */
const typingTime = ({ length }: string): number =>
  Math.min(TYPING_MS + length * TYPING_MS_A_LETTER, MAX_TYPING_MS);
