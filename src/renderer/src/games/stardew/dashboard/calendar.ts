import { type Message, msg } from '#shared/i18n/message';
import { clamp } from '#shared/numbers';

export const SEASONS = {
  spring: msg('Spring'),
  summer: msg('Summer'),
  fall: msg('Fall'),
  winter: msg('Winter'),
} as const;
export type Season = keyof typeof SEASONS;

export const WEATHERS = {
  sunny: msg('Sunny'),
  rain: msg('Rain'),
  storm: msg('Storm'),
  snow: msg('Snow'),
  windy: msg('Windy'),
} as const;
export type Weather = keyof typeof WEATHERS;

const findKey = <Key extends string>(
  table: Record<Key, unknown>,
  reported: unknown,
  fallback: Key,
): Key => {
  const key = String(reported ?? '').toLowerCase();
  return Object.hasOwn(table, key) ? (key as Key) : fallback;
};
export const seasonOf = (reported: unknown): Season => findKey(SEASONS, reported, 'spring');
export const weatherOf = (reported: unknown): Weather => findKey(WEATHERS, reported, 'sunny');

const WEEKDAYS: readonly Message[] = [
  msg('Mon.'),
  msg('Tue.'),
  msg('Wed.'),
  msg('Thu.'),
  msg('Fri.'),
  msg('Sat.'),
  msg('Sun.'),
];

/** Returns the weekday. Each season begins on a Monday. */
export function weekdayOf(day: number): Message {
  const wholeDay = day >= 1 ? Math.floor(day) : 1;
  return WEEKDAYS[(wholeDay - 1) % WEEKDAYS.length] ?? msg('Mon.');
}

const [MORNING, NIGHT] = [6 * 60, 26 * 60];

/** Returns how much of the day has passed, between 6 am and 2 am. */
export function dayProgress(time: number): number {
  if (!Number.isFinite(time)) return 0;
  const minutes = Math.floor(time / 100) * 60 + (time % 100);
  return clamp((minutes - MORNING) / (NIGHT - MORNING), 0, 1);
}

export const isEvening = (time: number): boolean => time >= 1800;

/** Formats the game's time: 1330 is "1:30 pm" in English. */
export const formatTime = (time: number, locale: string): string =>
  new Date(2000, 0, 1, Math.floor(time / 100), time % 100)
    .toLocaleTimeString(locale, { timeStyle: 'short' })
    .toLowerCase();

/** Formats gold, as in "1,234g". */
export const formatGold = (gold: number): string =>
  `${Math.max(0, Math.floor(Number.isFinite(gold) ? gold : 0)).toLocaleString('en-US')}g`;
