import { formatDecimal } from '../i18n/format';
import { type UiLanguage, uiLocaleTag } from '../i18n/languages';

const usdFormat = (language: UiLanguage) =>
  new Intl.NumberFormat(uiLocaleTag(language), { style: 'currency', currency: 'USD' });

/** As "$3.50" in English; tiny amounts as "<$0.01". */
export function formatUsd(amount: number, language: UiLanguage = 'en'): string {
  const isTiny = amount > 0 && amount < 0.01;
  const text = usdFormat(language).format(isTiny ? 0.01 : amount);
  return isTiny ? `<${text}` : text;
}

/** The sign for US dollars, which differs where "$" means the country's own money. */
export const usdSign = (language: UiLanguage): string =>
  usdFormat(language)
    .formatToParts(0)
    .find(({ type }) => type === 'currency')?.value ?? '$';

/** As "999", "1.5k", "15k" or "2.5M" in English. */
export function formatTokens(count: number, language: UiLanguage = 'en'): string {
  if (Math.round(count) < 1000) return String(Math.round(count));
  const thousands = count / 1000;
  if (Math.round(thousands) >= 1000) return `${formatDecimal(thousands / 1000, 1, language)}M`;
  return `${formatDecimal(thousands, thousands < 9.95 ? 1 : 0, language)}k`;
}
