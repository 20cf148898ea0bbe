import { uiLanguage, uiLocale } from '../i18n/lang';

const two = (n: number) => String(n).padStart(2, '0');

/** "18:02" */
export function fmtTime(ts: number): string {
  const date = new Date(ts);
  return `${two(date.getHours())}:${two(date.getMinutes())}`;
}

/** "31/12/2026, 18:02", in every language. */
export function fmtTimestamp(ts: number): string {
  const date = new Date(ts);
  return `${two(date.getDate())}/${two(date.getMonth() + 1)}/${date.getFullYear()}, ${fmtTime(ts)}`;
}

/** "31 Dec 2026", as the interface's language writes it. */
export function fmtDay(ts: number): string {
  const language = uiLanguage();
  const month = language === 'zh' || language === 'ja' ? 'long' : 'short';
  const format = new Intl.DateTimeFormat(uiLocale(), { day: 'numeric', month, year: 'numeric' });
  if (language !== 'en') return format.format(ts);
  const parts = Object.fromEntries(format.formatToParts(ts).map(({ type, value }) => [type, value]));
  return `${parts.day} ${parts.month} ${parts.year}`;
}

/** The same for all moments of one day. */
export function dayKey(ts: number): number {
  const date = new Date(ts);
  return date.getFullYear() * 10_000 + (date.getMonth() + 1) * 100 + date.getDate();
}
