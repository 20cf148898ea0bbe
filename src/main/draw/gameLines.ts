import type { DrawRole } from '#shared/draw/state';
import { formatMessage, type MessageParams } from '#shared/i18n/format';
import { joinSentences, type UiLanguage } from '#shared/i18n/languages';
import { DRAW_COPY } from '#shared/i18n/mainTexts';
import { introModelText } from './prompt';

/** A line from the game: `text` for the user, `modelText` for the companion. */
export interface GameLine {
  text: string;
  modelText: string;
}

interface Players {
  /** Empty if the user hasn't given a name. */
  playerName: string;
  /** The user's name in the companion's prompts. */
  nameForCompanion: string;
  aiName: string;
  /** The language of the game's own lines. */
  language: UiLanguage;
  /** Whether the words are English, but the user reads or speaks another language. */
  hasForeignWords: boolean;
}

const gameText = (language: UiLanguage, key: keyof typeof DRAW_COPY.en, params?: MessageParams) =>
  formatMessage(DRAW_COPY[language][key], params, language);

export function roundLine(
  { nameForCompanion, aiName, language, hasForeignWords }: Players,
  drawer: DrawRole,
  round: number,
  rounds: number,
): GameLine {
  const english = `Round ${round} of ${rounds}. `;
  const params = { n: round, m: rounds, name: aiName };
  if (drawer === 'player') {
    return {
      text: gameText(language, 'playerDraws', params),
      modelText: `${english}${nameForCompanion} draws, you guess.`,
    };
  }
  const hint = hasForeignWords ? gameText(language, 'inEnglish') : '';
  return {
    text: joinSentences(language, gameText(language, 'companionDraws', params), hint),
    modelText: `${english}You draw, ${nameForCompanion} guesses.`,
  };
}

export const introLine = ({ nameForCompanion, aiName, language }: Players): GameLine => ({
  text: gameText(language, 'intro', { name: aiName }),
  modelText: introModelText(nameForCompanion),
});

/** Reveals the word. `guesser` is `null` if nobody guessed it. */
export function revealLine(
  { playerName, nameForCompanion, aiName, language }: Players,
  word: string,
  guesser: DrawRole | null,
): GameLine {
  if (!guesser) {
    return {
      text: gameText(language, 'notGuessed', { word }),
      modelText: gameText('en', 'notGuessed', { word }),
    };
  }
  const name = guesser === 'ai' ? aiName : playerName;
  return {
    text: gameText(language, name ? 'guessed' : 'youGuessed', { name, word }),
    modelText: `${guesser === 'ai' ? 'You' : nameForCompanion} got it. It was "${word}".`,
  };
}

/** Replaces a line that gave the word away. */
export function slipLine({ nameForCompanion, aiName, language }: Players, who: DrawRole): GameLine {
  if (who === 'player') {
    return {
      text: gameText(language, 'yourSlip'),
      modelText: `${nameForCompanion} typed the word they are drawing, so the game hid the line. You did not see it.`,
    };
  }
  return {
    text: gameText(language, 'slip', { name: aiName }),
    modelText:
      'You cannot type this word! You are drawing it, not guessing it. Do not respond to this message.',
  };
}
