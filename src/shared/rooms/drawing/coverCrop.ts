import { clamp } from '../../numbers';
import type { Box } from '../manifest';

type Pair = readonly [number, number];

/**
 * Returns the part of a picture that fills a box. `focus` is near its middle if possible, and given
 * in fractions.
 */
export function coverCrop([iw, ih]: Pair, [bw, bh]: Pair, [fx, fy]: Pair = [0.5, 0.5]): Box {
  if (![iw, ih, bw, bh].every((length) => length > 0))
    return [0, 0, Math.max(0, iw), Math.max(0, ih)];
  const scale = Math.max(bw / iw, bh / ih);
  const [w, h] = [Math.min(iw, bw / scale), Math.min(ih, bh / scale)];
  const left = clamp(clamp(fx, 0, 1) * iw - w / 2, 0, iw - w);
  const top = clamp(clamp(fy, 0, 1) * ih - h / 2, 0, ih - h);
  return [left, top, w, h];
}
