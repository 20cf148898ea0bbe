import { useEffect, useState } from 'react';
import { portraitSrc } from '../components/portraitSrc';
import { readColor, readPixels } from '../components/readPixels';
import { subscribeSystemTheme } from '../components/theme';
import { usePreferences } from './preferences';

const SIZE = 24;
const READABLE = 5;
/** So much of a picture may come too close to the colour of words. */
const FEW = 0.1;
const STEP = 5;

type Color = readonly number[];

/**
 * How much of the page's colour has to lie over a picture for words to be read there, in percent. A
 * colour is its red, green and blue, and each pixel has an alpha too.
 */
export function leastTint(pixels: readonly number[], page: Color, words: Color): number {
  const isFaint = (at: number, share: number) => {
    const ground = page.map((part, i) => share * part + (1 - share) * (pixels[at + i] ?? 0));
    const [dark = 0, light = 0] = [luminance(ground), luminance(words)].sort((a, b) => a - b);
    return (light + 0.05) / (dark + 0.05) < READABLE;
  };
  const starts = Array.from({ length: pixels.length / 4 }, (_, i) => 4 * i);
  let tint = 0;
  while (tint < 100) {
    const faint = starts.filter((at) => isFaint(at, tint / 100)).length;
    if (faint <= FEW * starts.length) break;
    tint += STEP;
  }
  return tint;
}

/** As WCAG reckons it. */
function luminance([r = 0, g = 0, b = 0]: Color): number {
  const linear = (part: number) => {
    const share = part / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  };
  return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b);
}

/** The same for the user's own picture behind the window, in the theme of now; 0 until it is known. */
export function useLeastTint(): number {
  const image = usePreferences((state) => state.background_image);
  const brightness = usePreferences((state) => state.background_brightness);
  const mode = usePreferences((state) => state.theme_mode);
  const [pixels, setPixels] = useState<number[]>([]);
  const [tint, setTint] = useState(0);

  useEffect(() => {
    const src = portraitSrc(image);
    let isLate = false;
    const take = (pixels: number[]) => isLate || setPixels(pixels);
    if (src) readPixels(src, SIZE).then(take, () => take([]));
    else take([]);
    return () => {
      isLate = true;
    };
  }, [image]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each theme has colours of its own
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
