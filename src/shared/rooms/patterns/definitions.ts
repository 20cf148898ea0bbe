import { clamp } from '../../numbers';
import { hexToRgb, hslToRgb, type Rgb, rgbToHex, rgbToHsl } from '../colour';

/** The kinds of fabric that a pattern may cover. */
export const PATTERN_SURFACES = [
  'walls',
  'curtains',
  'bedding',
  'rugs',
  'cushions',
  'tents',
] as const;
type PatternSurface = (typeof PATTERN_SURFACES)[number];

/** The id for no pattern. */
export const PLAIN_PATTERN = 'plain';
export const PATTERN_ID_RE = /^[a-z][a-z0-9_]{0,31}$/;

export interface PatternDef {
  id: string;
  name: string;
  /** Such as "striped" in "a striped bed". */
  adjective: string;
  /** The size of one repeat, in canvas pixels. */
  period: [width: number, height: number];
  surfaces: PatternSurface[];
  made: 'code' | 'tile';
  /** The path of its picture in the pack. */
  tile?: string;
}

const code = (
  id: string,
  name: string,
  adjective: string,
  [width, height = width]: [number, number?],
  ...surfaces: PatternSurface[]
): PatternDef => ({ id, name, adjective, period: [width, height], surfaces, made: 'code' });

/** The patterns that are drawn by code, in the order of the editor. */
export const CODE_PATTERNS: readonly PatternDef[] = [
  code('pinstripe', 'Pinstripe', 'pinstriped', [44], 'walls', 'curtains', 'bedding'),
  code('wide_stripe', 'Wide stripe', 'striped', [150], ...PATTERN_SURFACES),
  code('breton', 'Breton stripe', 'striped', [64], 'bedding', 'cushions', 'curtains'),
  code('polka', 'Polka dot', 'polka-dot', [84], 'walls', 'curtains', 'bedding', 'cushions'),
  code('gingham', 'Gingham', 'gingham', [72], 'curtains', 'bedding', 'rugs', 'cushions', 'tents'),
  code('buffalo', 'Buffalo check', 'buffalo-check', [170], 'bedding', 'rugs', 'cushions', 'tents'),
  code('checker', 'Checkerboard', 'checked', [130], 'walls', 'rugs', 'cushions'),
  code('grid', 'Grid', 'grid', [90], 'walls'),
  code('hex', 'Hexagons', 'honeycomb', [104, 180], 'walls', 'rugs'),
  code('stars4', 'Stars', 'starry', [130], 'walls', 'curtains', 'bedding', 'cushions'),
  code('seigaiha', 'Waves', 'wave-print', [120, 60], 'walls', 'curtains', 'bedding', 'cushions'),
  code('plaid', 'Plaid', 'plaid', [180], 'bedding', 'cushions', 'rugs', 'tents'),
  code('herringbone', 'Herringbone', 'herringbone', [96], 'rugs'),
];
export const CODE_PATTERN_IDS = CODE_PATTERNS.map(({ id }) => id);

export const codePattern = (id: string) => CODE_PATTERNS.find((pattern) => pattern.id === id);

const TONE_ON_TONE_STEP = 0.18;

/** Returns the automatic accent for a colour. */
export function toneOnTone(base: string) {
  const rgb = hexToRgb(base);
  if (!rgb) return '#808080';
  const [hue, saturation, lightness] = rgbToHsl(rgb);
  const step = lightness > 0.42 ? -TONE_ON_TONE_STEP : TONE_ON_TONE_STEP;
  return rgbToHex(hslToRgb([hue, saturation, clamp(lightness + step, 0, 1)]));
}

/** Returns the colour for a grey value of the pattern: 1 is the base, 0 the accent. */
export function mixPatternColour(base: Rgb, accent: Rgb, grey: number): Rgb {
  const t = clamp(grey, 0, 1);
  const mix = (channel: 0 | 1 | 2) => accent[channel] + (base[channel] - accent[channel]) * t;
  return [mix(0), mix(1), mix(2)];
}
