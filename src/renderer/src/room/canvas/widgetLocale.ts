import { type UiLanguage, uiLocaleTag } from '#shared/i18n/languages';

const baseOf = (tag: string) => tag.split('-')[0]?.toLowerCase();

/** Returns the locale for times and dates: the system's region if its language is the same. */
export function widgetLocale(language: UiLanguage, system = navigator.language) {
  const tag = uiLocaleTag(language);
  return baseOf(system) === baseOf(tag) ? system : tag;
}
