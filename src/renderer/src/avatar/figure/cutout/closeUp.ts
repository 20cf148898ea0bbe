import { coloursOf, STEPS, smoothCounts } from './colours';
import { type Pixels, shrink } from './pixels';

/** Always a part of the face, in shares of the picture. */
const MIDDLE = { left: 0.38, right: 0.62, top: 0.42, bottom: 0.66 };
/** The rows from the forehead to the mouth. */
const FACE = { top: 0.35, bottom: 0.6 };
/** The usual width of a face and the least width in a close-up, as shares of the picture. */
const WIDTH = { usual: 0.5, closeUp: 0.6 };
/** At this size, the head fills the picture. */
const MAX_ZOOM = 1.45;
/** A colour is typical of the face from this share on. */
const COMMON = 0.004;
/** A copy of about this height keeps a face's colours without the grain. */
const COPY_HEIGHT = 200;

/**
 * Returns how much larger than usual the head is in a close-up, and otherwise 1. Measures the face
 * by its colours, because hair often reaches the edges.
 */
export function closeUpZoom(picture: Pixels): number {
  const copy = shrink(picture, Math.max(1, Math.round(picture.height / COPY_HEIGHT)));
  const { width, height } = copy;
  const colours = coloursOf(copy);
  const rowsOf = ({ top, bottom }: { top: number; bottom: number }, left = 0, right = 1) =>
    Array.from({ length: Math.round((bottom - top) * height) }, (_, row) => {
      const start = (Math.round(top * height) + row) * width;
      return colours.subarray(start + Math.round(left * width), start + Math.round(right * width));
    });

  const counts = new Float32Array(STEPS ** 3);
  const middle = rowsOf(MIDDLE, MIDDLE.left, MIDDLE.right).flatMap((row) => [...row]);
  for (const colour of middle) counts[colour] = (counts[colour] ?? 0) + 1;
  const common = smoothCounts(counts);
  const isTypical = (colour: number) => (common[colour] ?? 0) > COMMON * middle.length;

  const widths = rowsOf(FACE).map((row) => row.filter(isTypical).length / width);
  const median = widths.sort((a, b) => a - b)[Math.floor(widths.length / 2)] ?? 0;
  return median < WIDTH.closeUp ? 1 : Math.min(MAX_ZOOM, median / WIDTH.usual);
}
