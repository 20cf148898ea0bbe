import type { ChatLanguage } from '#shared/chatLanguage';

const PREVIOUS_MAX = 500;
const NEXT_MIN_CHARS = 10;

/**
 * Sent as the next text if more lines follow. It keeps the voice from falling as at the end of a
 * speech.
 */
const NEXT_TEXT: Readonly<Record<ChatLanguage, string>> = {
  en: " anyway, there's more I wanted to say about that.",
  zh: '总之，这件事我还有话想说。',
  ja: 'とにかく、それについてまだ話したいことがあるんだ。',
  ko: '아무튼, 그 얘기는 아직 더 하고 싶은 게 남았어.',
  fr: " enfin, j'ai encore des choses à dire là-dessus.",
  es: ' en fin, todavía tengo más que decir sobre eso.',
  ru: ' в общем, я ещё хотела кое-что об этом сказать.',
  pt: ' enfim, ainda tenho mais coisa pra dizer sobre isso.',
  it: ' comunque, ho ancora qualcosa da dire su questo.',
};

/** Returns the text before and after a line, which helps the voice with its tone. */
export const ttsContextFor = (
  text: string,
  language: ChatLanguage,
  previous: string,
  more = false,
): { previous_text?: string; next_text?: string } => ({
  ...(previous && { previous_text: previous.slice(-PREVIOUS_MAX) }),
  ...(more && text.length >= NEXT_MIN_CHARS && { next_text: NEXT_TEXT[language] }),
});
