import { WORD_BANK_ZH } from './words/chinese';
import { WORD_BANK } from './words/english';

/** Whether the words are in another language than the game's players speak. */
export const areWordsForeign = (language: string | null): boolean =>
  !['en', 'zh', null].includes(language);

export function pickWords(count: number, language: string | null): string[] {
  const words = [...(language === 'zh' ? WORD_BANK_ZH : WORD_BANK)];
  for (let i = words.length - 1; i > 0; i--) {
    const other = Math.floor(Math.random() * (i + 1));
    [words[i], words[other]] = [words[other] as string, words[i] as string];
  }
  return words.slice(0, count);
}
