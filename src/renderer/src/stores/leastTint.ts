import { useEffect, useState } from 'react';
import { portraitSrc } from '../components/portraitSrc';
import { readColor, readPixels } from '../components/readPixels';
import { subscribeSystemTheme } from '../components/theme';
import { usePreferences } from './preferences';

const SIZE = 24;
const READABLE = 5;
/** The share of a picture that may be hard to read on. */
const MAX_UNREADABLE = 0.1;
const STEP = 5;

type Color = readonly number[];

/**
 * Returns how opaque the page's colour must be over a picture for readable text, in percent.
 * Colours are red, green and blue; the pixels also have an alpha.
 */
export function leastTint(pixels: readonly number[], page: Color, words: Color): number {
  const isUnreadable = (at: number, share: number) => {
    const ground = page.map((part, i) => share * part + (1 - share) * (pixels[at + i] ?? 0));
    const [dark = 0, light = 0] = [luminance(ground), luminance(words)].sort((a, b) => a - b);
    return (light + 0.05) / (dark + 0.05) < READABLE;
  };
  const starts = Array.from({ length: pixels.length / 4 }, (_, i) => 4 * i);
  let tint = 0;
  while (tint < 100) {
    const faint = starts.filter((at) => isUnreadable(at, tint / 100)).length;
    if (faint <= MAX_UNREADABLE * starts.length) break;
    tint += STEP;
  }
  return tint;
}

/** Relative luminance as WCAG defines it. */
function luminance([r = 0, g = 0, b = 0]: Color): number {
  const linear = (part: number) => {
    const share = part / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  };
  return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b);
}

/**
 * Returns how opaque the page's colour must be over the user's background picture, in percent; 0
 * until the picture has loaded.
 */
export function useLeastTint(): number {
  const image = usePreferences((state) => state.background_image);
  const brightness = usePreferences((state) => state.background_brightness);
  const mode = usePreferences((state) => state.theme_mode);
  const [pixels, setPixels] = useState<number[]>([]);
  const [tint, setTint] = useState(0);

  useEffect(() => {
    const src = portraitSrc(image);
    let isCancelled = false;
    const update = (pixels: number[]) => isCancelled || setPixels(pixels);
    if (src) readPixels(src, SIZE).then(update, () => update([]));
    else update([]);
    return () => {
      isCancelled = true;
    };
  }, [image]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: measure again for each theme
  useEffect(() => {
    if (pixels.length === 0) return setTint(0);
    const measure = () => {
      const style = getComputedStyle(document.documentElement);
      const [page = [], words = []] = ['--page', '--text'].map((name) =>
        readColor(style.getPropertyValue(name)).slice(0, 3),
      );
      setTint(
        leastTint(
          pixels.map((part) => part * brightness),
          page,
          words,
        ),
      );
    };
    measure();
    return subscribeSystemTheme(measure);
  }, [pixels, brightness, mode]);
  return tint;
}
