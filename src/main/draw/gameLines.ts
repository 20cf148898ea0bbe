import type { DrawRole } from '#shared/draw/state';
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
  isChinese: boolean;
  hasForeignWords: boolean;
}

export function roundLine(
  { nameForHer, aiName, isChinese, hasForeignWords }: Players,
  drawer: DrawRole,
  round: number,
  rounds: number,
): GameLine {
  const which = isChinese ? `第${round}轮，共${rounds}轮。` : `Round ${round} of ${rounds}. `;
  const english = `Round ${round} of ${rounds}. `;
  if (drawer === 'player') {
    return {
      text: which + (isChinese ? '轮到你画了。' : 'Your turn to draw.'),
      modelText: `${english}${nameForHer} draws, you guess.`,
    };
  }
  const hint = hasForeignWords ? ' Guess in English.' : '';
  return {
    text: which + (isChinese ? `${aiName}正在画。` : `${aiName} is drawing.${hint}`),
    modelText: `${english}You draw, ${nameForHer} guesses.`,
  };
}

export const introLine = ({ nameForHer, aiName, isChinese }: Players): GameLine => ({
  text: isChinese
    ? `${aiName}先画，给你看看怎么玩。在聊天里打出你的猜测。`
    : `${aiName} draws first so you can see how it works. Type your guesses in the chat.`,
  modelText: introModelText(nameForHer),
});

/** Reveals the word; without a guesser, nobody found it. */
export function revealLine(
  { playerName, nameForHer, aiName, isChinese }: Players,
  word: string,
  guesser: DrawRole | null,
): GameLine {
  if (!guesser) {
    const modelText = `Time. It was "${word}".`;
    return { text: isChinese ? `时间到。答案是「${word}」。` : modelText, modelText };
  }
  const name = guesser === 'ai' ? aiName : playerName || (isChinese ? '你' : 'You');
  return {
    text: isChinese ? `${name}猜对了。答案是「${word}」。` : `${name} got it. It was "${word}".`,
    modelText: `${guesser === 'ai' ? 'You' : nameForHer} got it. It was "${word}".`,
  };
}

/** Stands in place of a line that gave the word away. */
export function slipLine({ nameForHer, aiName, isChinese }: Players, who: DrawRole): GameLine {
  if (who === 'player') {
    return {
      text: isChinese
        ? '你不能打出这个词！你在画它，不是在猜它。'
        : "You can't type this word! You're drawing it, not guessing it.",
      modelText: `${nameForHer} typed the word they are drawing, so the game hid the line. You did not see it.`,
    };
  }
  return {
    text: isChinese
      ? `${aiName}不能打出这个词！他们在画它，不是在猜它。`
      : `${aiName} can't type this word! They're drawing it, not guessing it.`,
    modelText:
      'You cannot type this word! You are drawing it, not guessing it. Do not respond to this message.',
  };
}
