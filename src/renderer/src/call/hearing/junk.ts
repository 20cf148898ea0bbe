const JAPANESE_SIGN_OFF = /^ご視聴ありがとうございました[。!！]?$/;
const IN_BRACKETS = /^(?:\[[^\]]*\]|\([^)]*\))$/;
const ONE_LETTER = /^(\p{L})\1*$/u;
/** Said by nobody on their own. */
const NO_WORDS = new Set(['you', 'the', 'a']);
const LATIN_LANGUAGES = ['en', 'fr', 'es', 'pt', 'it'];
const CJK_ONLY = /^(?=.*[\u2e80-\u9fff\uac00-\ud7af])(?!.*[a-z])/is;

const wordsIn = (text: string): string[] => text.toLowerCase().match(/[\p{L}\p{N}']+/gu) ?? [];

/** Whether a transcript is what any recogniser may make of a noise. */
export function isJunkTranscript(text: string): boolean {
  const said = text.trim();
  const words = (said.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? []).join(' ');
  return (
    words === '' ||
    IN_BRACKETS.test(said) ||
    JAPANESE_SIGN_OFF.test(said) ||
    words === 'you' ||
    (words.length >= 3 && ONE_LETTER.test(words))
  );
}

export function hasSpokenWord(text: string): boolean {
  const words = wordsIn(text.replace(/\[[^\]]*\]|\([^)]*\)/g, ' '));
  const [word = ''] = words;
  if (words.length !== 1) return words.length > 1;
  const isDrawnOut = /^[a-z]+$/.test(word) && ONE_LETTER.test(word);
  return word.length >= 2 && !NO_WORDS.has(word) && !isDrawnOut;
}

/** Whether a single word can't be in a language, by its letters. */
export const isOffScript = (text: string, language = 'en'): boolean =>
  LATIN_LANGUAGES.includes(language) && CJK_ONLY.test(text);

/** Whether it is enough to interrupt somebody. */
export const isBargeWord = (text: string): boolean =>
  hasSpokenWord(text) && !isJunkTranscript(text);
