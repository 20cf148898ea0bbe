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

const known = <Key extends string>(table: Record<Key, unknown>, told: unknown, usual: Key): Key => {
  const key = String(told ?? '').toLowerCase();
  return Object.hasOwn(table, key) ? (key as Key) : usual;
};
export const seasonOf = (told: unknown): Season => known(SEASONS, told, 'spring');
export const weatherOf = (told: unknown): Weather => known(WEATHERS, told, 'sunny');

const WEEKDAYS: readonly Message[] = [
  msg('Mon.'),
  msg('Tue.'),
  msg('Wed.'),
  msg('Thu.'),
  msg('Fri.'),
  msg('Sat.'),
  msg('Sun.'),
];

/** Each season begins on a Monday. */
export function weekdayOf(day: number): Message {
  const whole = day >= 1 ? Math.floor(day) : 1;
  return WEEKDAYS[(whole - 1) % WEEKDAYS.length] ?? msg('Mon.');
}

const [MORNING, NIGHT] = [6 * 60, 26 * 60];

/** How much of the day has gone, from six in the morning to two at night. */
export function dayProgress(time: number): number {
  if (!Number.isFinite(time)) return 0;
  const minutes = Math.floor(time / 100) * 60 + (time % 100);
  return clamp((minutes - MORNING) / (NIGHT - MORNING), 0, 1);
}

export const isEvening = (time: number): boolean => time >= 1800;

/** "1,234g" */
export const formatGold = (gold: number): string =>
  `${Math.max(0, Math.floor(Number.isFinite(gold) ? gold : 0)).toLocaleString('en-US')}g`;
