import type { UiLanguage } from '../../i18n/languages';
import type { RoomWidget } from './widget';

type WidgetFont = RoomWidget['font'];

const CJK_FALLBACK =
  '"Hiragino Sans", "PingFang SC", "Yu Gothic UI", "Microsoft YaHei UI", "Noto Sans CJK JP"';

export const WIDGET_FONT_LABEL = {
  system: 'System',
  oswald: 'Condensed',
  rajdhani: 'Tech',
  serif: 'Serif',
  mono: 'Mono',
  pixel: 'Pixel',
  hand: 'Handwritten',
} as const satisfies Record<WidgetFont, string>;

/** In CSS syntax. */
export const WIDGET_FONT_STACK: Record<WidgetFont, string> = {
  system: `-apple-system, BlinkMacSystemFont, "Segoe UI Variable Display", "Segoe UI", system-ui, ${CJK_FALLBACK}, sans-serif`,
  oswald: `"Oswald Variable", "Noto Sans", ${CJK_FALLBACK}, sans-serif`,
  rajdhani: `Rajdhani, "Exo 2", "Noto Sans", ${CJK_FALLBACK}, sans-serif`,
  serif:
    '"New York", "Iowan Old Style", "Palatino Linotype", Georgia, "Times New Roman", "Hiragino Mincho ProN", "Yu Mincho", serif',
  mono: '"JetBrains Mono Variable", ui-monospace, SFMono-Regular, Menlo, Consolas, monospace',
  pixel: `"Pixelify Sans Variable", "Noto Sans", ${CJK_FALLBACK}, sans-serif`,
  hand: `"Architects Daughter", "Noto Sans", ${CJK_FALLBACK}, cursive`,
};

/**
 * Returns the font for a widget's text. Russian handwriting gets wider punctuation from another
 * font.
 */
export const widgetFont = (font: WidgetFont, language: UiLanguage): string =>
  (font === 'hand' && language === 'ru' ? '"Caveat Marks", ' : '') + WIDGET_FONT_STACK[font];

export const WIDGET_WEIGHT_LABEL = {
  300: 'Light',
  400: 'Regular',
  600: 'Semibold',
  700: 'Bold',
} as const satisfies Record<RoomWidget['weight'], string>;

/** The colours that the editor offers first. */
export const WIDGET_SWATCHES = [
  '#ffffff',
  '#f6efe4',
  '#1b1c22',
  '#bcd2ff',
  '#ffc9d6',
  '#c8f0d8',
  '#ffd28a',
  '#c9b8ff',
];
