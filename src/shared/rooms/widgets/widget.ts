import { isRecord } from '../../json';
import { clamp, isNumber, roundTo } from '../../numbers';
import { isHexColor } from '../colour';
import { isOneOf } from '../names';

export const WIDGET_KINDS = ['clock', 'date', 'text', 'progress'] as const;
export type WidgetKind = (typeof WIDGET_KINDS)[number];

export const WIDGET_SETTING_KEYS = [
  'position',
  'font',
  'color',
  'size',
  'weight',
  'opacity',
  'shadow',
  'align',
  'hour12',
  'pad',
  'seconds',
  'ampm',
  'date',
  'text',
  'span',
] as const;
export type WidgetSetting = (typeof WIDGET_SETTING_KEYS)[number];

export const WIDGET_FONTS = [
  'system',
  'oswald',
  'rajdhani',
  'serif',
  'mono',
  'pixel',
  'hand',
] as const;
export const WIDGET_WEIGHTS = [300, 400, 600, 700] as const;
export const WIDGET_ALIGNS = ['left', 'center', 'right'] as const;
export const DATE_PRESETS = ['long', 'weekday', 'medium', 'numeric', 'full', 'iso'] as const;
export const PROGRESS_SPANS = ['day', 'year'] as const;
export type DatePreset = (typeof DATE_PRESETS)[number];
export type ProgressSpan = (typeof PROGRESS_SPANS)[number];

export const WIDGET_SIZE_MIN = 15;
export const WIDGET_SIZE_MAX = 260;
export const WIDGET_OPACITY_MIN = 0.15;
export const WIDGET_TEXT_MAX = 120;
export const WIDGET_MAX = 12;

interface WidgetStyle {
  id: string;
  /** Fractions of the view. `x` is the edge or centre that `align` names, `y` the middle. */
  x: number;
  y: number;
  font: (typeof WIDGET_FONTS)[number];
  color: string;
  /** In thousandths of the view's height. */
  size: number;
  weight: (typeof WIDGET_WEIGHTS)[number];
  opacity: number;
  shadow: boolean;
  align: (typeof WIDGET_ALIGNS)[number];
}
export interface ClockFormat {
  hour12: boolean;
  /** Whether an hour of one digit starts with a zero. */
  pad: boolean;
  seconds: boolean;
  ampm: boolean;
}
type ClockWidget = WidgetStyle & ClockFormat & { kind: 'clock'; date?: DatePreset };
type DateWidget = WidgetStyle & { kind: 'date'; date: DatePreset };
type TextWidget = WidgetStyle & { kind: 'text'; text: string };
type ProgressWidget = WidgetStyle & { kind: 'progress'; span: ProgressSpan };
export type RoomWidget = ClockWidget | DateWidget | TextWidget | ProgressWidget;

const STYLE_DEFAULT = {
  font: 'system',
  color: '#ffffff',
  weight: 400,
  opacity: 0.92,
  shadow: true,
  align: 'center',
} as const;

export function newWidget(kind: WidgetKind, id: string): RoomWidget {
  const at = (y: number, size: number) => ({ x: 0.5, y, ...STYLE_DEFAULT, size });
  switch (kind) {
    case 'clock': {
      const format = { hour12: true, pad: false, seconds: false, ampm: false };
      return { id, kind, ...at(0.2, 120), weight: 300, ...format };
    }
    case 'date':
      return { id, kind, ...at(0.3, 30), weight: 600, date: 'long' };
    case 'text':
      return { id, kind, ...at(0.36, 26), font: 'serif', text: '' };
    case 'progress':
      return { id, kind, ...at(0.42, 22), weight: 600, span: 'day' };
  }
}

/** Returns the text as one line. */
const cleanWidgetText = (value: unknown) =>
  typeof value === 'string'
    ? // biome-ignore lint/suspicious/noControlCharactersInRegex: it removes them
      value.replace(/[\u0000-\u001f\u007f\u2028\u2029]+/g, ' ').slice(0, WIDGET_TEXT_MAX)
    : '';

type Raw = Record<string, unknown>;

const knownOr = <T>(list: readonly T[], value: unknown, fallback: T) =>
  isOneOf(list, value) ? value : fallback;

function cleanStyle<T extends RoomWidget>(defaults: T, raw: Raw): T {
  const number = (key: 'x' | 'y' | 'size' | 'opacity', min: number, max: number) => {
    const value = raw[key];
    return isNumber(value) ? clamp(value, min, max) : defaults[key];
  };
  return {
    ...defaults,
    x: number('x', 0, 1),
    y: number('y', 0, 1),
    font: knownOr(WIDGET_FONTS, raw.font, defaults.font),
    color: isHexColor(raw.color) ? raw.color.toLowerCase() : defaults.color,
    size: Math.round(number('size', WIDGET_SIZE_MIN, WIDGET_SIZE_MAX)),
    weight: knownOr(WIDGET_WEIGHTS, raw.weight, defaults.weight),
    opacity: roundTo(number('opacity', WIDGET_OPACITY_MIN, 1), 2),
    shadow: typeof raw.shadow === 'boolean' ? raw.shadow : defaults.shadow,
    align: knownOr(WIDGET_ALIGNS, raw.align, defaults.align),
  };
}

export function sanitizeWidget(value: unknown): RoomWidget | undefined {
  if (!isRecord(value) || !isOneOf(WIDGET_KINDS, value.kind)) return undefined;
  if (typeof value.id !== 'string' || !/^[a-z0-9]{1,16}$/i.test(value.id)) return undefined;
  const widget = cleanStyle(newWidget(value.kind, value.id), value);
  switch (widget.kind) {
    case 'clock':
      return {
        ...widget,
        hour12: value.hour12 !== false,
        pad: value.pad === true,
        seconds: value.seconds === true,
        ampm: value.ampm === true,
        ...(isOneOf(DATE_PRESETS, value.date) && { date: value.date }),
      };
    case 'date':
      return { ...widget, date: knownOr(DATE_PRESETS, value.date, widget.date) };
    case 'text':
      return { ...widget, text: cleanWidgetText(value.text) };
    case 'progress':
      return { ...widget, span: knownOr(PROGRESS_SPANS, value.span, widget.span) };
  }
}

export function sanitizeWidgets(value: unknown): RoomWidget[] | undefined {
  if (!Array.isArray(value)) return undefined;
  const widgets = new Map<string, RoomWidget>();
  for (const entry of value.slice(0, 2 * WIDGET_MAX)) {
    const widget = sanitizeWidget(entry);
    if (widget && !widgets.has(widget.id)) widgets.set(widget.id, widget);
  }
  return widgets.size > 0 ? [...widgets.values()].slice(0, WIDGET_MAX) : undefined;
}
