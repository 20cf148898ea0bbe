import type { DrawRole } from '#shared/draw/state';
import { formatMessage, type MessageParams } from '#shared/i18n/format';
import { joinSentences, type UiLanguage } from '#shared/i18n/languages';
import { DRAW_COPY } from '#shared/i18n/mainTexts';
import { introModelText } from './prompt';

/** A line that the game itself says: what is shown, and what companions read in its place. */
export interface GameLine {
  text: string;
  modelText: string;
}

interface Players {
  /** Empty where nobody has told it. */
  playerName: string;
  /** How she reads of the player. */
  nameForHer: string;
  aiName: string;
  /** The language of the game's own lines. */
  language: UiLanguage;
  /** The words are English, though the player reads or speaks another language. */
  hasForeignWords: boolean;
}

const say = (language: UiLanguage, key: keyof typeof DRAW_COPY.en, params?: MessageParams) =>
  formatMessage(DRAW_COPY[language][key], params, language);

export function roundLine(
  { nameForHer, aiName, language, hasForeignWords }: Players,
  drawer: DrawRole,
  round: number,
  rounds: number,
): GameLine {
  const english = `Round ${round} of ${rounds}. `;
  const params = { n: round, m: rounds, name: aiName };
  if (drawer === 'player') {
    return {
      text: say(language, 'playerDraws', params),
      modelText: `${english}${nameForHer} draws, you guess.`,
    };
  }
  const hint = hasForeignWords ? say(language, 'inEnglish') : '';
  return {
    text: joinSentences(language, say(language, 'companionDraws', params), hint),
    modelText: `${english}You draw, ${nameForHer} guesses.`,
  };
}

export const introLine = ({ nameForHer, aiName, language }: Players): GameLine => ({
  text: say(language, 'intro', { name: aiName }),
  modelText: introModelText(nameForHer),
});

/** Reveals the word; without a guesser, nobody found it. */
export function revealLine(
  { playerName, nameForHer, aiName, language }: Players,
  word: string,
  guesser: DrawRole | null,
): GameLine {
  if (!guesser) {
    return {
      text: say(language, 'notGuessed', { word }),
      modelText: say('en', 'notGuessed', { word }),
    };
  }
  const name = guesser === 'ai' ? aiName : playerName;
  return {
    text: say(language, name ? 'guessed' : 'youGuessed', { name, word }),
    modelText: `${guesser === 'ai' ? 'You' : nameForHer} got it. It was "${word}".`,
  };
}

/** Stands in place of a line that gave the word away. */
export function slipLine({ nameForHer, aiName, language }: Players, who: DrawRole): GameLine {
  if (who === 'player') {
    return {
      text: say(language, 'yourSlip'),
      modelText: `${nameForHer} typed the word they are drawing, so the game hid the line. You did not see it.`,
    };
  }
  return {
    text: say(language, 'slip', { name: aiName }),
    modelText:
      'You cannot type this word! You are drawing it, not guessing it. Do not respond to this message.',
  };
}
