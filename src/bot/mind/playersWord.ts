import { fold } from '#shared/fold';
import type { UiLanguage } from '#shared/i18n/languages';
import { SPACED_LETTER, withoutNames } from '#shared/namesInText';
import { isAffirmation } from '../../main/computerUse/consent/answers';
import { saysFarewell } from './farewell';

const MAX_LINES = 40;
/** In how many of the player's latest lines a goodbye counts: people often write two or three. */
const FAREWELL_LINES = 3;
const CLAUSES = /[,.;:!…，。、！]/u;

/** Words of consent besides "yes". Those in `alone` count only as a whole clause. */
const OK: Readonly<Record<UiLanguage, { first: string; alone?: string }>> = {
  en: { first: 'ok|okay|k|fine|all right|alright|why not|please do' },
  zh: { first: '没事|没关系|随便|随他|随她|为什么不|有何不可|让他|让她', alone: '好吧|行吧|成' },
  ja: { first: '構わない|かまわない|別にいい|いいんじゃない|どうぞ', alone: 'まあいい|いいか|ok' },
  ru: {
    first: 'ок|окей|оке|почему нет|почему бы и нет|пускай|пусть',
    alone: 'ладно|ну ладно|лады',
  },
  'pt-BR': { first: 'tudo bem|por que não|tá bom|tá certo|sem problema', alone: 'bom|tá|certo' },
  es: { first: 'está bien|por qué no|cómo no|sin problema|no hay problema', alone: 'bueno|bien' },
  it: { first: 'va bene|perché no|nessun problema|come no', alone: 'bene|vabbè' },
};
const oneOf = (phrases: readonly (string | undefined)[]) =>
  phrases.flatMap((row) => (row ? fold(row).split('|') : [])).join('|');
const ROWS = Object.values(OK);
const IS_OK = new RegExp(
  `^(?:(?:${oneOf(ROWS.map(({ first }) => first))})(?!${SPACED_LETTER})|(?:${oneOf(ROWS.map(({ alone }) => alone))})$)`,
  'u',
);

/**
 * The player's own lines and the events of the game. If a tool call needs the player's permission,
 * the model decides on it with these lines alone, so that no guest can influence the decision.
 */
export class PlayersWord {
  lines: readonly string[] = [];
  private question: string | undefined;
  /** For each of the player's latest lines, whether it says goodbye. */
  private farewells: readonly boolean[] = [];

  constructor(private readonly herself: string) {}

  /** Whether a clause is a yes or begins with one, as in "yes he can". */
  private readonly isYes = (clause: string): boolean => {
    const words = clause.trim().split(/\s+/);
    const beginnings = words.map((_, i) => words.slice(0, i + 1).join(' '));
    return (
      IS_OK.test(withoutNames(clause, [this.herself]).trim()) ||
      beginnings.some((text) => isAffirmation(text, this.herself))
    );
  };

  add(what: string): void {
    this.lines = [...this.lines, what].slice(-MAX_LINES);
  }

  /** Forgets what the AI service has declined, or it would decline each decision. */
  forget(declined: readonly string[]): void {
    this.lines = this.lines.filter((line) => !declined.includes(line));
  }

  /** Notes a question of hers. A guest may have dictated it, so it counts only after a yes. */
  noteQuestion(question: string): void {
    this.question = question;
  }

  /**
   * Adds a line of the player. `quotedLine` also tells where they said it. If it calls only others, it
   * is no goodbye to her.
   */
  hear(text: string, quotedLine: string, isToOthers = false): void {
    if (this.question && text.split(CLAUSES).some(this.isYes))
      this.add(`* You asked: "${this.question}"`);
    this.question = undefined;
    const isFarewell = !isToOthers && saysFarewell(withoutNames(text, [this.herself]));
    this.farewells = [...this.farewells, isFarewell].slice(-FAREWELL_LINES);
    this.add(quotedLine);
  }

  /** Whether the player has just said goodbye, or sent her away. */
  get isFarewell(): boolean {
    return this.farewells.includes(true);
  }
}
