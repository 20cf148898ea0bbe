import { clamp } from '../../numbers';
import type { ClockFormat, DatePreset, ProgressSpan, RoomWidget } from './widget';

/** Added to the delay, so that the clock has certainly reached the next unit. */
const TICK_SLACK_MS = 30;

const two = (number: number) => String(number).padStart(2, '0');

export const clockFormatOf = (widget: Partial<ClockFormat>): ClockFormat => ({
  hour12: widget.hour12 !== false,
  pad: widget.pad === true,
  seconds: widget.seconds === true,
  ampm: widget.ampm === true,
});

function dayPeriod(date: Date, locale: string) {
  const fallback = date.getHours() < 12 ? 'AM' : 'PM';
  try {
    const format = new Intl.DateTimeFormat(locale, { hour: 'numeric', hour12: true });
    const parts = format.formatToParts(date);
    const at = parts.findIndex(({ type }) => type === 'dayPeriod');
    const period = parts[at]?.value.trim() || fallback;
    return { period, periodFirst: at >= 0 && at < parts.findIndex(({ type }) => type === 'hour') };
  } catch {
    return { period: fallback, periodFirst: false };
  }
}

export function clockParts(date: Date, format: ClockFormat, locale: string) {
  const hour = format.hour12 ? date.getHours() % 12 || 12 : date.getHours();
  const time = [
    format.pad ? two(hour) : hour,
    two(date.getMinutes()),
    ...(format.seconds ? [two(date.getSeconds())] : []),
  ].join(':');
  const hasPeriod = format.hour12 && format.ampm;
  return { time, ...(hasPeriod ? dayPeriod(date, locale) : { period: null, periodFirst: false }) };
}

const DATE_FIELDS: Record<Exclude<DatePreset, 'iso'>, Intl.DateTimeFormatOptions> = {
  long: { weekday: 'long', month: 'long', day: 'numeric' },
  weekday: { weekday: 'long' },
  medium: { day: 'numeric', month: 'short', year: 'numeric' },
  numeric: { month: 'numeric', day: 'numeric' },
  full: { weekday: 'long', year: 'numeric', month: 'long', day: 'numeric' },
};

export function formatDate(date: Date, preset: DatePreset, locale: string) {
  if (preset === 'iso') {
    return [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-');
  }
  try {
    return date.toLocaleDateString(locale, DATE_FIELDS[preset]);
  } catch {
    return date.toLocaleDateString('en-US', DATE_FIELDS[preset]);
  }
}

/** Returns how much of the day or year has passed. Days may have 23 or 25 hours. */
export function spanProgress(date: Date, span: ProgressSpan) {
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()];
  const [start, end] =
    span === 'day'
      ? [new Date(year, month, day), new Date(year, month, day + 1)]
      : [new Date(year, 0, 1), new Date(year + 1, 0, 1)];
  const passed = (date.getTime() - start.getTime()) / (end.getTime() - start.getTime());
  return clamp(passed, 0, 1);
}

export function formatPercent(fraction: number, locale: string) {
  const percent = Math.floor(fraction * 100);
  try {
    const options = { style: 'percent', maximumFractionDigits: 0 } as const;
    return (percent / 100).toLocaleString(locale, options);
  } catch {
    return `${percent}%`;
  }
}

type Tick = 'second' | 'minute';

/** Returns how often the widgets must be drawn again; `null` if time doesn't change them. */
export function widgetTick(widgets: readonly RoomWidget[] = []): Tick | null {
  if (widgets.some((widget) => widget.kind === 'clock' && widget.seconds)) return 'second';
  return widgets.some(({ kind }) => kind !== 'text') ? 'minute' : null;
}

/** Returns the milliseconds until the next tick. `offset` is the result of `getTimezoneOffset`. */
export function nextTickDelay(now: number, tick: Tick, offset = 0) {
  const unit = tick === 'second' ? 1000 : 60_000;
  const passed = (((now - offset * 60_000) % unit) + unit) % unit;
  return unit - passed + TICK_SLACK_MS;
}
