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

interface WidgetLook {
  id: string;
  /** Fractions of the view: the edge or centre that `align` names, and the middle. */
  x: number;
  y: number;
  font: (typeof WIDGET_FONTS)[number];
  color: string;
  /** Thousandths of the view's height. */
  size: number;
  weight: (typeof WIDGET_WEIGHTS)[number];
  opacity: number;
  shadow: boolean;
  align: (typeof WIDGET_ALIGNS)[number];
}
export interface ClockFormat {
  hour12: boolean;
  /** A zero before an hour of one digit. */
  pad: boolean;
  seconds: boolean;
  ampm: boolean;
}
type ClockWidget = WidgetLook & ClockFormat & { kind: 'clock'; date?: DatePreset };
type DateWidget = WidgetLook & { kind: 'date'; date: DatePreset };
type TextWidget = WidgetLook & { kind: 'text'; text: string };
type ProgressWidget = WidgetLook & { kind: 'progress'; span: ProgressSpan };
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

/** One line of text, whatever was pasted. */
const cleanWidgetText = (value: unknown) =>
  typeof value === 'string'
    ? // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what has to go.
      value.replace(/[\u0000-\u001f\u007f\u2028\u2029]+/g, ' ').slice(0, WIDGET_TEXT_MAX)
    : '';

type Raw = Record<string, unknown>;

const known = <T>(list: readonly T[], value: unknown, usual: T) =>
  isOneOf(list, value) ? value : usual;

function cleanLook<T extends RoomWidget>(usual: T, raw: Raw): T {
  const number = (key: 'x' | 'y' | 'size' | 'opacity', min: number, max: number) => {
    const value = raw[key];
    return isNumber(value) ? clamp(value, min, max) : usual[key];
  };
  return {
    ...usual,
    x: number('x', 0, 1),
    y: number('y', 0, 1),
    font: known(WIDGET_FONTS, raw.font, usual.font),
    color: isHexColor(raw.color) ? raw.color.toLowerCase() : usual.color,
    size: Math.round(number('size', WIDGET_SIZE_MIN, WIDGET_SIZE_MAX)),
    weight: known(WIDGET_WEIGHTS, raw.weight, usual.weight),
    opacity: roundTo(number('opacity', WIDGET_OPACITY_MIN, 1), 2),
    shadow: typeof raw.shadow === 'boolean' ? raw.shadow : usual.shadow,
    align: known(WIDGET_ALIGNS, raw.align, usual.align),
  };
}

export function sanitizeWidget(value: unknown): RoomWidget | undefined {
  if (!isRecord(value) || !isOneOf(WIDGET_KINDS, value.kind)) return undefined;
  if (typeof value.id !== 'string' || !/^[a-z0-9]{1,16}$/i.test(value.id)) return undefined;
  const widget = cleanLook(newWidget(value.kind, value.id), value);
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
      return { ...widget, date: known(DATE_PRESETS, value.date, widget.date) };
    case 'text':
      return { ...widget, text: cleanWidgetText(value.text) };
    case 'progress':
      return { ...widget, span: known(PROGRESS_SPANS, value.span, widget.span) };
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
