import { type UiLanguage, uiLocaleTag } from '#shared/i18n/languages';

const baseOf = (tag: string) => tag.split('-')[0]?.toLowerCase();

/** Times and dates are written as the system's own region does, if it speaks the same language. */
export function widgetLocale(language: UiLanguage, system = navigator.language) {
  const tag = uiLocaleTag(language);
  return baseOf(system) === baseOf(tag) ? system : tag;
}
