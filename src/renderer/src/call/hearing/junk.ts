const JAPANESE_SIGN_OFF = /^ご視聴ありがとうございました[。!！]?$/;
const BRACKETS = /\[[^\]]*\]|\([^)]*\)|（[^）]*）|【[^】]*】/g;
/** Chinese characters and Korean syllables are words, not letters: 不不不 means "no, no, no". */
const ONE_LETTER = /^(?![\p{Script=Han}가-힣])(\p{L})\1*$/u;
/** Recognisers often make one character out of noise. These are really said alone. */
const SINGLE_WORDS = new Set('停别別不等');
/** Words that nobody says on their own. */
const NO_WORDS = new Set(['you', 'the', 'a']);
const LATIN_LANGUAGES = ['en', 'fr', 'es', 'pt', 'it'];
const CJK_ONLY = /^(?=.*[\u2e80-\u9fff\uac00-\ud7af])(?!.*[a-z])/is;

const wordsIn = (text: string): string[] => text.toLowerCase().match(/[\p{L}\p{N}']+/gu) ?? [];

/** Whether a transcript is typical for mere noise. */
export function isJunkTranscript(text: string): boolean {
  const trimmed = text.trim();
  const words = (trimmed.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? []).join(' ');
  return (
    words === '' ||
    trimmed.replace(BRACKETS, '') === '' ||
    JAPANESE_SIGN_OFF.test(trimmed) ||
    words === 'you' ||
    (words.length >= 3 && ONE_LETTER.test(words))
  );
}

export function hasSpokenWord(text: string): boolean {
  const words = wordsIn(text.replace(BRACKETS, ' '));
  const [word = ''] = words;
  if (words.length !== 1) return words.length > 1;
  const isOneLetter = /^[a-z]+$/.test(word) && ONE_LETTER.test(word);
  if (word.length < 2) return SINGLE_WORDS.has(word);
  return !NO_WORDS.has(word) && !isOneLetter;
}

/** Whether a single word can't belong to a language, because of its script. */
export const isOffScript = (text: string, language = 'en'): boolean =>
  LATIN_LANGUAGES.includes(language) && CJK_ONLY.test(text);

/** Whether a transcript has a word that may interrupt a companion. */
export const isBargeWord = (text: string): boolean =>
  hasSpokenWord(text) && !isJunkTranscript(text);
