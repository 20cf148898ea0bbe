import { baseLanguage, uiLanguageForLocale } from '#shared/i18n/languages';

/**
 * Returns the languages of the user's environment, the preferred one first, in the form "pt-BR".
 */
export function systemLanguages(): string[] {
  const { LANGUAGE, LC_ALL, LC_MESSAGES, LANG } = process.env;
  const names = [...(LANGUAGE ?? '').split(':'), LC_ALL || LC_MESSAGES || LANG || ''];
  const tags = names
    .map((name) => name.replace(/[.@].*$/, '').replace('_', '-'))
    .filter((tag) => tag !== '' && tag !== 'C' && tag !== 'POSIX');
  return tags.length > 0 ? [...new Set(tags)] : ['en-US'];
}

/**
 * Returns the language of pages. An installed program contains Chromium's texts only for the
 * interface's languages, and Chromium uses English instead of any other.
 */
export function applicationLocale(): string {
  const [language = 'en-US'] = systemLanguages();
  return baseLanguage(language) === 'en' || uiLanguageForLocale(language) ? language : 'en-US';
}
