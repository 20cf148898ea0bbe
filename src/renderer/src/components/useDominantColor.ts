import { useEffect, useState } from 'react';
import { readPixels } from './readPixels';

interface Color {
  /** In degrees. */
  hue: number;
  saturation: number;
  value: number;
}

/** Pictures are scaled to this width and height first. */
const SIZE = 24;
const HUES = 12;

/** Results by picture and version. */
const colorsByPicture = new Map<string, string>();

/** Returns a picture's dominant colour; `null` until it is known, and for a grey picture. */
export function useDominantColor(src: string | null, version = ''): string | null {
  const key = src && `${src}::${version}`;
  const [, setLoaded] = useState<string>();
  useEffect(() => {
    if (!src || !key || colorsByPicture.has(key)) return;
    let closed = false;
    readPixels(src, SIZE).then(
      (pixels) => {
        const color = extract(pixels);
        if (color) colorsByPicture.set(key, color);
        if (!closed) setLoaded(key);
      },
      // An unreadable picture has no colour.
      () => {},
    );
    return () => {
      closed = true;
    };
  }, [src, key]);
  return (key && colorsByPicture.get(key)) ?? null;
}

/** Returns the dominant hue as a bright colour. Faint colours only count without strong ones. */
export function extract(pixels: readonly number[]): string | null {
  const colors = colorsOf(pixels);
  const winner = vote(colors, 0.3, 0.35) ?? vote(colors, 0.12, 0.2);
  if (!winner) return null;
  const { hue, saturation, value } = winner;
  return hsvToRgb(hue, Math.max(saturation, 0.65), Math.max(value, 0.9));
}

/** Returns the opaque pixels. `pixels` has successive red, green, blue and alpha values. */
function colorsOf(pixels: readonly number[]): Color[] {
  const colors: Color[] = [];
  for (let i = 0; i < pixels.length; i += 4) {
    const [r = 0, g = 0, b = 0, alpha = 0] = pixels.slice(i, i + 4);
    if (alpha < 200) continue;
    const max = Math.max(r, g, b);
    const range = max - Math.min(r, g, b);
    const sixths =
      max === r ? (g - b) / range + 6 : max === g ? (b - r) / range + 2 : (r - g) / range + 4;
    const hue = range && (sixths % 6) * 60;
    colors.push({ hue, saturation: max && range / max, value: max / 255 });
  }
  return colors;
}

const weightOf = ({ saturation, value }: Color) => saturation * value;

const sum = (colors: Color[], measure: (color: Color) => number) =>
  colors.reduce((total, color) => total + measure(color), 0);

/** Groups colours by hue, weighted by their strength. Returns the mean of the strongest group. */
function vote(colors: Color[], leastSaturation: number, leastValue: number): Color | null {
  const voters = colors.filter(
    ({ saturation, value }) => saturation >= leastSaturation && value >= leastValue,
  );
  const groups = Array.from({ length: HUES }, (_, i) =>
    voters.filter(({ hue }) => Math.floor((hue * HUES) / 360) === i),
  );
  const winner = groups.reduce((a, b) => (sum(b, weightOf) > sum(a, weightOf) ? b : a));
  const weight = sum(winner, weightOf);
  if (!weight) return null;
  const mean = (part: keyof Color) =>
    sum(winner, (color) => color[part] * weightOf(color)) / weight;
  return { hue: mean('hue'), saturation: mean('saturation'), value: mean('value') };
}

function hsvToRgb(hue: number, saturation: number, value: number): string {
  const channel = (sector: number) => {
    const position = (sector + hue / 60) % 6;
    return Math.round(
      255 * value * (1 - saturation * Math.max(0, Math.min(position, 4 - position, 1))),
    );
  };
  return `rgb(${channel(5)} ${channel(3)} ${channel(1)})`;
}
