import { baseLanguage, type UiLanguage } from './i18n/languages';

/** What companions can speak and understand. */
export const CHAT_LANGUAGE_CODES = ['en', 'zh', 'ja', 'ko', 'fr', 'es', 'ru', 'pt', 'it'] as const;

export type ChatLanguage = (typeof CHAT_LANGUAGE_CODES)[number];

/** The other codes by which speech services report these languages. */
const LONG_CODES: Readonly<Record<ChatLanguage, readonly string[]>> = {
  en: ['eng'],
  zh: ['zho', 'cmn', 'chi'],
  ja: ['jpn'],
  ko: ['kor'],
  fr: ['fra', 'fre'],
  es: ['spa'],
  ru: ['rus'],
  pt: ['por'],
  it: ['ita'],
};

/** The chat language for a language code, which may carry a region; null for any other language. */
export function detectedToChatLanguage(code: string | undefined): ChatLanguage | null {
  if (!code) return null;
  const base = baseLanguage(code);
  return CHAT_LANGUAGE_CODES.find((it) => it === base || LONG_CODES[it].includes(base)) ?? null;
}

/** The language that companions speak with this user: the chosen one, else the interface's. */
export const userChatLanguage = (config: {
  chat_language?: ChatLanguage;
  ui_language?: UiLanguage;
}): ChatLanguage => config.chat_language ?? detectedToChatLanguage(config.ui_language) ?? 'en';
