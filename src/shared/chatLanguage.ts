import { baseLanguage, type UiLanguage, uiLanguageForLocale } from './i18n/languages';

/** The languages that companions speak and understand. */
export const CHAT_LANGUAGE_CODES = ['en', 'zh', 'ja', 'ko', 'fr', 'es', 'ru', 'pt', 'it'] as const;

export type ChatLanguage = (typeof CHAT_LANGUAGE_CODES)[number];

/** Other codes that speech services use for these languages. */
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

/** Returns the chat language for a code such as "pt-BR"; `null` for other languages. */
export function detectedToChatLanguage(code: string | undefined): ChatLanguage | null {
  if (!code) return null;
  const base = baseLanguage(code);
  return CHAT_LANGUAGE_CODES.find((it) => it === base || LONG_CODES[it].includes(base)) ?? null;
}

interface LanguageSettings {
  chat_language?: ChatLanguage;
  ui_language?: UiLanguage;
}

/** Returns the language that companions use: the chosen one, or the interface's. */
export const userChatLanguage = (config: LanguageSettings): ChatLanguage =>
  config.chat_language ?? detectedToChatLanguage(config.ui_language) ?? 'en';

/**
 * Returns the code of the language that the user speaks. If the interface doesn't have the system's
 * language, users have to take English, so the system's language counts.
 */
export function spokenLanguage(config: LanguageSettings & { system_language?: string }): string {
  const { chat_language, system_language = 'en' } = config;
  const language = userChatLanguage(config);
  const isCertain = chat_language || language !== 'en' || uiLanguageForLocale(system_language);
  return isCertain ? language : baseLanguage(system_language);
}
