import { blankBetween, formatDecimal } from '#shared/i18n/format';
import { joinSentences } from '#shared/i18n/languages';
import { t, uiLanguage, uiLocale } from './lang';

// Joins texts by the rules of the interface's language.

/** Joins translated sentences. Some languages put no space between them. */
export const sentences = (...all: readonly string[]): string =>
  all.reduce((text, next) => joinSentences(uiLanguage(), text, next), '');

/** Joins words or short phrases with commas. Leaves out empty ones. */
export function commaList(...parts: readonly (string | false | null | undefined)[]): string {
  const language = uiLanguage();
  const comma = language === 'zh' ? '，' : language === 'ja' ? '、' : ', ';
  return parts.filter(Boolean).join(comma);
}

/** Returns the colon after a label, with a space in most languages. */
export const colon = (): string => (['zh', 'ja'].includes(uiLanguage()) ? '：' : ': ');

/** Puts a label before a text, as in "Juk: hey". */
export const withLabel = (label: string, text: string): string => label + colon() + text;

/** Joins names, as in "Juk, Mira, and Iris". */
export const nameList = (names: readonly string[]): string =>
  new Intl.ListFormat(uiLocale())
    .formatToParts(names)
    .reduce((text, { value }) => text + blankBetween(text, value) + value, '');

/** Writes a label such as "Autumn" as a word within a sentence. */
export const inSentence = (label: string): string => label.toLocaleLowerCase(uiLocale());

/** Puts a name in quotation marks. */
export const quoted = (name: string): string => t('"{name}"', { name });

export const percentage = (value: number): string => t('{pct}%', { pct: value });

export const decimal = (value: number, digits: number): string =>
  formatDecimal(value, digits, uiLanguage());
