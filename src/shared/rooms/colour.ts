import { clamp } from '../numbers';

export type Rgb = [red: number, green: number, blue: number];

export const HEX_COLOUR = /^#[0-9a-f]{6}$/i;

export const isHexColor = (value: unknown): value is string =>
  typeof value === 'string' && HEX_COLOUR.test(value);

/** Parses a colour with or without "#". */
export function hexToRgb(text: string): Rgb | null {
  const digits = /^#?([0-9a-f]{6})$/i.exec(text.trim())?.[1];
  if (!digits) return null;
  const value = Number.parseInt(digits, 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

export const rgbToHex = (rgb: Rgb) =>
  `#${rgb
    .map((channel) => clamp(Math.round(channel), 0, 255))
    .map((channel) => channel.toString(16).padStart(2, '0'))
    .join('')}`;

/** Returns the hue in turns, and saturation and lightness as fractions. */
export function rgbToHsl(rgb: Rgb): [number, number, number] {
  const [r, g, b] = rgb.map((channel) => channel / 255) as Rgb;
  const max = Math.max(r, g, b);
  const spread = max - Math.min(r, g, b);
  const lightness = max - spread / 2;
  if (spread === 0) return [0, 0, lightness];
  let sector = (r - g) / spread + 4;
  if (max === r) sector = ((g - b) / spread + 6) % 6;
  else if (max === g) sector = (b - r) / spread + 2;
  return [sector / 6, spread / (1 - Math.abs(2 * lightness - 1)), lightness];
}

export function hslToRgb([hue, saturation, lightness]: [number, number, number]): Rgb {
  const reach = saturation * Math.min(lightness, 1 - lightness);
  const channel = (offset: number) => {
    const k = (offset + hue * 12) % 12;
    return 255 * (lightness - reach * Math.max(-1, Math.min(k - 3, 9 - k, 1)));
  };
  return [channel(0), channel(8), channel(4)];
}

/** Returns the linear light of each channel, from 0 to 1. Invalid colours are black. */
export const lightOf = (text: string): Rgb =>
  (hexToRgb(text) ?? [0, 0, 0]).map((channel) => {
    const c = channel / 255;
    return c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4;
  }) as Rgb;

/** Returns the relative luminance, as defined by WCAG 2. */
export function luminance(text: string) {
  const [r, g, b] = lightOf(text);
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
}
