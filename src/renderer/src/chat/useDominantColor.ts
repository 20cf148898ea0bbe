import { useEffect, useState } from 'react';

type Rgb = [number, number, number];

/** Pictures are judged at this width and height. */
const SIZE = 24;
const HUES = 12;

/** Colours that were found, by the picture and its version. */
const found = new Map<string, string>();

/** The colour that a picture is remembered by; null while it isn't known and for a grey one. */
export function useDominantColor(src: string | null, version = ''): string | null {
  const key = src && `${src}::${version}`;
  const [, setLoaded] = useState<string>();
  useEffect(() => {
    if (!src || !key || found.has(key)) return;
    let closed = false;
    load(src).then(
      (color) => {
        if (color) found.set(key, color);
        if (!closed) setLoaded(key);
      },
      // A picture that can't be read lends no colour.
      () => {},
    );
    return () => {
      closed = true;
    };
  }, [src, key]);
  return (key && found.get(key)) ?? null;
}

async function load(src: string): Promise<string | null> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = src;
  await image.decode();
  const canvas = new OffscreenCanvas(SIZE, SIZE);
  const pen = canvas.getContext('2d');
  pen?.drawImage(image, 0, 0, SIZE, SIZE);
  const pixels = pen?.getImageData(0, 0, SIZE, SIZE).data;
  return pixels ? extract(pixels) : null;
}

/** The strongest hue among the clear colours, else among the faint ones, made bright. */
export function extract(pixels: ArrayLike<number>): string | null {
  const winner = vote(pixels, 0.3, 0.35) ?? vote(pixels, 0.12, 0.2);
  if (!winner) return null;
  const [hue, saturation, value] = winner;
  return `rgb(${hsvToRgb(hue, Math.max(saturation, 0.65), Math.max(value, 0.9)).join(' ')})`;
}

function vote(pixels: ArrayLike<number>, leastSaturation: number, leastValue: number): Rgb | null {
  const buckets = Array.from({ length: HUES }, () => ({ weight: 0, hue: 0, saturation: 0, value: 0 }));
  for (let i = 0; i < pixels.length; i += 4) {
    const [r = 0, g = 0, b = 0, alpha = 0] = [pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]];
    const most = Math.max(r, g, b);
    const range = most - Math.min(r, g, b);
    const value = most / 255;
    const saturation = most && range / most;
    if (alpha < 200 || saturation < leastSaturation || value < leastValue) continue;
    const hue = hueOf([r, g, b], most, range);
    const bucket = buckets[Math.floor((hue * HUES) / 360) % HUES];
    if (!bucket) continue;
    const weight = saturation * value;
    bucket.weight += weight;
    bucket.hue += hue * weight;
    bucket.saturation += saturation * weight;
    bucket.value += value * weight;
  }
  const { weight, hue, saturation, value } = buckets.reduce((a, b) => (b.weight > a.weight ? b : a));
  return weight > 0 ? [hue / weight, saturation / weight, value / weight] : null;
}

function hueOf([r, g, b]: Rgb, most: number, range: number): number {
  if (range === 0) return 0;
  if (most === r) return (((g - b) / range + 6) % 6) * 60;
  return most === g ? ((b - r) / range + 2) * 60 : ((r - g) / range + 4) * 60;
}

export function hsvToRgb(hue: number, saturation: number, value: number): Rgb {
  const channel = (sector: number) => {
    const at = (sector + hue / 60) % 6;
    return Math.round(255 * value * (1 - saturation * Math.max(0, Math.min(at, 4 - at, 1))));
  };
  return [channel(5), channel(3), channel(1)];
}
