import { uiLocale } from '../i18n/lang';

/** Returns the short weekday of a date such as "2026-12-31". */
export const weekdayLabel = (day: string): string =>
  new Date(`${day}T12:00`).toLocaleDateString(uiLocale(), { weekday: 'short' });
