import { blankBetween, formatDecimal } from '#shared/i18n/format';
import { joinSentences } from '#shared/i18n/languages';
import { t, uiLanguage, uiLocale } from './lang';

// What a text is put together from, as the interface's language writes it.

/** Translated sentences as one text; some languages put no blank between them. */
export const sentences = (...all: readonly string[]): string =>
  all.reduce((text, next) => joinSentences(uiLanguage(), text, next), '');

/** Words or short phrases with commas between them. Empty ones are left out. */
export function commaList(...parts: readonly (string | false | null | undefined)[]): string {
  const language = uiLanguage();
  const comma = language === 'zh' ? '，' : language === 'ja' ? '、' : ', ';
  return parts.filter(Boolean).join(comma);
}

/** The colon after a label, with the blank that follows it in most languages. */
export const colon = (): string => (['zh', 'ja'].includes(uiLanguage()) ? '：' : ': ');

/** A text after what it is of, as in "Juk: hey". */
export const withLabel = (label: string, text: string): string => label + colon() + text;

/** Names as in "Juk, Mira, and Iris". */
export const nameList = (names: readonly string[]): string =>
  new Intl.ListFormat(uiLocale())
    .formatToParts(names)
    .reduce((text, { value }) => text + blankBetween(text, value) + value, '');

/** A name in quotation marks. */
export const quoted = (name: string): string => t('"{name}"', { name });

export const percentage = (value: number): string => t('{pct}%', { pct: value });

export const decimal = (value: number, digits: number): string =>
  formatDecimal(value, digits, uiLanguage());
