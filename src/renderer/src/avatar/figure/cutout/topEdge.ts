import { apart, blend, type Colour, colourAt, isClear, mean, median, type Pixels } from './pixels';

export const TOLERANCE = 32;
/** A step this much larger than the tolerance is an edge by itself. */
export const STRONG = 1.8 * TOLERANCE;
/** Else so many pixels have to differ one after the other. */
export const RUN = 2;
/** How fast the backdrop's colour may change on the way. */
export const DRIFT = 0.08;

/** How many rows of backdrop lie above whatever comes first, for each column. */
export function topDepth(picture: Pixels, maxTop = 0.4): Float32Array {
  const { width, height } = picture;
  const depth = Float32Array.from({ length: width }, (_, x) =>
    columnDepth(picture, x, Math.round(height * maxTop)),
  );
  return overWindow(depth, Math.max(2, Math.round(width * 0.01)), median);
}

function columnDepth(picture: Pixels, x: number, maxY: number): number {
  const { width, height } = picture;
  const at = (y: number) => y * width + x;
  const first = Math.max(2, Math.round(height * 0.01));
  let backdrop: Colour = mean(Array.from({ length: first }, (_, y) => colourAt(picture, at(y))));
  let run = 0;
  for (let y = 0; y < maxY; y++) {
    const colour = colourAt(picture, at(y));
    const away = isClear(picture, at(y)) ? 0 : apart(colour, backdrop);
    if (away >= STRONG) return y;
    if (away < TOLERANCE) {
      run = 0;
      backdrop = blend(backdrop, colour, DRIFT);
    } else if (++run >= RUN) {
      return y - run + 1;
    }
  }
  return maxY;
}

/** The same, but no strand of hair that stands out is cut off. */
export const topTrace = (picture: Pixels): Float32Array =>
  overWindow(topDepth(picture), Math.max(2, Math.round(picture.width * 0.015)), (near) =>
    Math.min(...near),
  );

function overWindow(
  values: Float32Array,
  radius: number,
  pick: (near: readonly number[]) => number,
): Float32Array {
  return values.map((_, i) => pick([...values.subarray(Math.max(0, i - radius), i + radius + 1)]));
}
