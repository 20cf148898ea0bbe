import { formatDecimal } from '../i18n/format';
import { type UiLanguage, uiLocaleTag } from '../i18n/languages';

const usdFormat = (language: UiLanguage) =>
  new Intl.NumberFormat(uiLocaleTag(language), { style: 'currency', currency: 'USD' });

/** Formats an amount, in English as "$3.50". Tiny amounts become "<$0.01". */
export function formatUsd(amount: number, language: UiLanguage = 'en'): string {
  const isTiny = amount > 0 && amount < 0.01;
  const text = usdFormat(language).format(isTiny ? 0.01 : amount);
  return isTiny ? `<${text}` : text;
}

/** Returns what is written before and after an amount of US dollars: "US$" and "" in Portuguese. */
export function usdSigns(language: UiLanguage): { before: string; after: string } {
  const [before = '', after = ''] = usdFormat(language)
    .format(0)
    .split(/[\d.,\s]+/);
  return { before, after };
}

/** Formats a number of tokens, in English as "999", "1.5k", "15k" or "2.5M". */
export function formatTokens(count: number, language: UiLanguage = 'en'): string {
  if (Math.round(count) < 1000) return String(Math.round(count));
  const thousands = count / 1000;
  if (Math.round(thousands) >= 1000) return `${formatDecimal(thousands / 1000, 1, language)}M`;
  return `${formatDecimal(thousands, thousands < 9.95 ? 1 : 0, language)}k`;
}
