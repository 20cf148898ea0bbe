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

/** What each language calls itself. */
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

/** A stored interface language, English where there is none that we know. */
export const normalizeUiLanguage = (value: unknown): UiLanguage =>
  isUiLanguage(value) ? value : 'en';

/** The tag for plural rules and for formatting dates and numbers. */
export const uiLocaleTag = (language: string): string =>
  UI_LOCALE_TAGS[normalizeUiLanguage(language)];

/** What a page drawn in this language says in its `lang` attribute. */
export const documentLanguage = (language: UiLanguage): string =>
  language === 'en' ? 'en' : uiLocaleTag(language);

/** The interface language for a system's locale; null for English and for any we don't offer. */
export function uiLanguageForLocale(locale: unknown): UiLanguage | null {
  const base = baseLanguage(String(locale));
  if (base === 'pt') return 'pt-BR';
  return base !== 'en' && isUiLanguage(base) ? base : null;
}

/** The language of a code that may carry a script or a region: "pt" for "pt_BR" and "PT-PT". */
export const baseLanguage = (code: string): string => code.toLowerCase().split(/[-_]/, 1)[0] ?? '';

/** Chinese and Japanese sentences follow each other without a space. */
export function joinSentences(language: UiLanguage, a: string, b: string): string {
  const space = a && b && language !== 'zh' && language !== 'ja' ? ' ' : '';
  return a + space + b;
}
