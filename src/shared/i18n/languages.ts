/** The interface's languages, in the order of every picker. */
export const UI_LANGUAGES = ['en', 'zh', 'ja', 'ru', 'pt-BR', 'es', 'it'] as const;

export type UiLanguage = (typeof UI_LANGUAGES)[number];

const UI_LOCALE_TAGS: Readonly<Record<UiLanguage, string>> = {
  en: 'en-US',
  zh: 'zh-CN',
  ja: 'ja-JP',
  ru: 'ru-RU',
  'pt-BR': 'pt-BR',
  es: 'es',
  it: 'it-IT',
};

/** The name of each language in that language. */
export const UI_LANGUAGE_NATIVE_NAMES: Readonly<Record<UiLanguage, string>> = {
  en: 'English',
  zh: '简体中文',
  ja: '日本語',
  ru: 'Русский',
  'pt-BR': 'Português (Brasil)',
  es: 'Español',
  it: 'Italiano',
};

/** The labels of the small language menu. */
export const UI_LANGUAGE_SHORT: Readonly<Record<UiLanguage, string>> = {
  en: 'EN',
  zh: '中文',
  ja: '日本語',
  ru: 'РУ',
  'pt-BR': 'PT',
  es: 'ES',
  it: 'IT',
};

export const isUiLanguage = (value: unknown): value is UiLanguage =>
  UI_LANGUAGES.some((language) => language === value);

/** Returns a stored interface language, or English if it is unknown. */
export const normalizeUiLanguage = (value: unknown): UiLanguage =>
  isUiLanguage(value) ? value : 'en';

/** Returns the locale for plural rules, dates and numbers. */
export const uiLocaleTag = (language: string): string =>
  UI_LOCALE_TAGS[normalizeUiLanguage(language)];

/** Returns the value for a page's `lang` attribute. */
export const documentLanguage = (language: UiLanguage): string =>
  language === 'en' ? 'en' : uiLocaleTag(language);

/**
 * Returns the interface language for the system's locale; `null` for English and unsupported
 * languages.
 */
export function uiLanguageForLocale(locale: unknown): UiLanguage | null {
  const base = baseLanguage(String(locale));
  if (base === 'pt') return 'pt-BR';
  return base !== 'en' && isUiLanguage(base) ? base : null;
}

/** Returns the language of a code with a script or region: "pt" for "pt_BR" and "PT-PT". */
export const baseLanguage = (code: string): string => code.toLowerCase().split(/[-_]/, 1)[0] ?? '';

/** Joins two sentences. Chinese and Japanese need no space between them. */
export function joinSentences(language: UiLanguage, a: string, b: string): string {
  const space = a && b && language !== 'zh' && language !== 'ja' ? ' ' : '';
  return a + space + b;
}
