import { isAffirmation } from '../../main/computerUse/consent/answers';

const MAX_LINES = 40;
const CLAUSES = /[,.;:!…，。、！]/u;
const OK = /^(ok(ay)?|k|fine|all ?right|why not|please do)(?!\p{L})/iu;

/**
 * The player's own lines and the events of the game. If a tool call needs the player's permission,
 * the model decides on it with these lines alone, so that no guest can influence the decision.
 */
export class PlayersWord {
  readonly lines: string[] = [];
  private question: string | undefined;

  constructor(private readonly herself: string) {}

  /** Whether a clause is a yes or begins with one, as in "yes he can". */
  private readonly isYes = (clause: string): boolean => {
    const words = clause.trim().split(/\s+/);
    const beginnings = words.map((_, i) => words.slice(0, i + 1).join(' '));
    return OK.test(clause.trim()) || beginnings.some((text) => isAffirmation(text, this.herself));
  };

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
    if (this.question && text.split(CLAUSES).some(this.isYes))
      this.add(`* You asked: "${this.question}"`);
    this.question = undefined;
    this.add(quotedLine);
  }
}
