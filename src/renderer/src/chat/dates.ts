import { type UiLanguage, uiLocaleTag } from '#shared/i18n/languages';
import { uiLanguage } from '../i18n/lang';

const twoDigits = (n: number) => String(n).padStart(2, '0');

/** "18:02" */
export function fmtTime(ts: number): string {
  const date = new Date(ts);
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

/** "31/12/2026, 18:02", in every language. */
export function fmtTimestamp(ts: number): string {
  const date = new Date(ts);
  return `${twoDigits(date.getDate())}/${twoDigits(date.getMonth() + 1)}/${date.getFullYear()}, ${fmtTime(ts)}`;
}

/** "31 Dec 2026", as the interface's language writes it. */
export function fmtDay(ts: number): string {
  const language = uiLanguage();
  const format = dayFormat(language, new Date(ts).getTimezoneOffset());
  if (language !== 'en') return format.format(ts);
  const parts = format.formatToParts(ts);
  const part = (name: string) => parts.find(({ type }) => type === name)?.value;
  return `${part('day')} ${part('month')} ${part('year')}`;
}

const dayFormats = new Map<string, Intl.DateTimeFormat>();

/** A format keeps the time zone in which it was created, so cache one per zone. */
function dayFormat(language: UiLanguage, zoneOffset: number): Intl.DateTimeFormat {
  const key = `${language} ${zoneOffset}`;
  const known = dayFormats.get(key);
  if (known) return known;
  const month = language === 'zh' || language === 'ja' ? 'long' : 'short';
  const options = { day: 'numeric', month, year: 'numeric' } as const;
  const format = new Intl.DateTimeFormat(uiLocaleTag(language), options);
  dayFormats.set(key, format);
  return format;
}

/** Returns the same number for all times of one day. */
export function dayKey(ts: number): number {
  const date = new Date(ts);
  return date.getFullYear() * 10_000 + (date.getMonth() + 1) * 100 + date.getDate();
}
