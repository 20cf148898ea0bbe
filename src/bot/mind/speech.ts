import { type Punctuation, toBubble } from '../../main/talk/bubble';
import { withoutOwnName } from '../../main/talk/ownName';
import { ReplyGate, tidyLine } from '../../main/talk/sentences';

/** People don't read longer answers while they play. */
const MAX_LINES = 3;
const TYPING_MS = 250;
const TYPING_MS_A_LETTER = 25;
const MAX_TYPING_MS = 2500;

/** Matches a line in which the model invents the next events. */
const IMITATION = /^\s*\*\s/;

/** Matches stage directions such as "(nods) sure". In a game, her body moves. */
const ASIDE = /^\s*[(（][^()（）]{1,40}[)）]\s*/;

interface SpeechStyle {
  name: string;
  punctuation: Punctuation;
  /** Whether she takes as long as somebody who types. */
  types: boolean;
}

/** Returns a line as plain text, since games don't show formatting. Empty if nothing is left. */
export function toLine(written: string, { name, punctuation }: Omit<SpeechStyle, 'types'>): string {
  const own = withoutOwnName(written.trim(), name);
  if (IMITATION.test(own)) return '';
  return toBubble(toBubble(own.replace(ASIDE, ''), 'spoken'), punctuation);
}

/** Says a reply line by line while the model writes it. */
export class Speech {
  readonly said: string[] = [];
  private readonly gate = new ReplyGate();
  private open = '';
  /** When her last line was said. */
  private at = performance.now();
  private saying: Promise<void> = Promise.resolve();

  constructor(
    private readonly style: SpeechStyle,
    private readonly signal: AbortSignal,
    /** `written` is the line as the model wrote it, which may name a face. */
    private readonly say: (line: string, written: string) => void,
  ) {}

  hear(text: string): void {
    const lines = (this.open + text).split('\n');
    this.open = lines.pop() ?? '';
    for (const line of lines) this.add(line);
  }

  /** Says a whole line as it is, in place of an unfinished one. */
  replaceRest(line: string): Promise<void> {
    this.open = '';
    this.saying = this.saying.then(() => {
      this.said.push(line);
      this.say(line, line);
    });
    return this.saying;
  }

  /** Settles once everything has been said, or she was interrupted. */
  end(cutOff: boolean): Promise<void> {
    this.add(this.open, cutOff);
    return this.saying;
  }

  private add(written: string, cutOff = false): void {
    const tidy = tidyLine(written, this.gate, cutOff);
    const line = toLine(tidy, this.style);
    if (!line) return;
    this.saying = this.saying.then(async () => {
      if (this.said.length === MAX_LINES) return;
      const typing = this.style.types ? typingTime(line) : 0;
      const ms = this.at + typing - performance.now();
      if (ms > 0) await new Promise((resolve) => setTimeout(resolve, ms));
      if (this.signal.aborted) return;
      this.at = performance.now();
      this.said.push(line);
      this.say(line, tidy);
    });
  }
}

/** Returns how long typing a line takes. The model's thinking counts as typing. */
const typingTime = ({ length }: string): number =>
  Math.min(TYPING_MS + length * TYPING_MS_A_LETTER, MAX_TYPING_MS);
