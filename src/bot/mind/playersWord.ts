import { isAffirmation } from '../../main/computerUse/consent/answers';

const MAX_LINES = 40;
const CLAUSES = /[,.;:!…，。、！]/u;
const OK = /^\s*ok(ay)?\s*$/i;

/**
 * What the player has said, and what has happened in the game. It contains no words of others, so
 * it decides on calls that need the player's permission.
 */
export class PlayersWord {
  readonly lines: string[] = [];
  private question: string | undefined;

  constructor(private readonly herself: string) {}

  add(what: string): void {
    this.lines.push(what);
    if (this.lines.length > MAX_LINES) this.lines.shift();
  }

  /** Notes a question of hers. A guest may have dictated it, so it counts only after a yes. */
  noteQuestion(question: string): void {
    this.question = question;
  }

  /** Adds a line of the player. `quotedLine` also tells where they said it. */
  hear(text: string, quotedLine: string): void {
    const saysYes = text
      .split(CLAUSES)
      .some((clause) => isAffirmation(clause, this.herself) || OK.test(clause));
    if (this.question && saysYes) this.add(`* You asked: "${this.question}"`);
    this.question = undefined;
    this.add(quotedLine);
  }
}
