import type { UiLanguage } from '#shared/i18n/languages';

/** From an English text, exactly as the code has it, to its translation. */
type Dictionary = Readonly<Record<string, string>>;

export const DICTIONARIES: Readonly<Record<Exclude<UiLanguage, 'en'>, Dictionary>> = {
  zh: {},
  ja: {},
  ru: {},
  'pt-BR': {},
  es: {},
  it: {},
};
