export interface Ellipse {
  cx: number;
  cy: number;
  rx: number;
  ry: number;
}

/** Red, green, blue and alpha of each pixel. */
type Pixels = ArrayLike<number>;

const CELL = 4;
/** Pixels that differ by more than this have changed. */
const MIN_CHANGE = 0.035;
const IRIS_CONTRAST = 0.09;

/** Returns how much two pixels differ, from 0 to 1. */
export function diff(a: Pixels, b: Pixels, at: number): number {
  const seen = (pixels: Pixels, i: number) => Number(pixels[i]) * (Number(pixels[at + 3]) / 255);
  let sum = 0;
  for (let i = at; i < at + 3; i++) sum += (seen(a, i) - seen(b, i)) ** 2;
  return sum / (3 * 255 ** 2);
}

/** A group of connected cells, and its extent. */
interface Blob {
  cells: number;
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/**
 * Finds both eyes, the left one first, by comparing open and closed eyes. The pictures must show
 * the same part of the face.
 */
export function findEyes(
  open: Pixels,
  closed: Pixels,
  w: number,
  h: number,
): [Ellipse, Ellipse] | undefined {
  const length = w * h * 4;
  if (open.length !== length || closed.length !== length || w < 16 || h < 8) return undefined;
  const columns = Math.floor(w / CELL);
  const rows = Math.floor(h / CELL);

  const cells = (border: number, isSet: (i: number) => boolean) =>
    Array.from({ length: columns * rows }, (_, i) => {
      const [x, y] = [i % columns, Math.floor(i / columns)];
      const isInside = x >= border && y >= border && x < columns - border && y < rows - border;
      return isInside && isSet(i);
    });
  const around = (i: number) => [i, i - 1, i + 1, i - columns, i + columns];
  const changed = cells(2, (i) => {
    const first = Math.floor(i / columns) * CELL * w + (i % columns) * CELL;
    let count = 0;
    for (let y = 0; y < CELL; y++) {
      for (let x = 0; x < CELL; x++) {
        if (diff(open, closed, (first + y * w + x) * 4) > MIN_CHANGE) count++;
      }
    }
    return count >= (CELL * CELL) / 2;
  });
  // Remove lashes and specks by shrinking all areas and growing them again.
  const kept = cells(1, (i) => around(i).every((near) => changed[near]));
  const solid = cells(1, (i) => around(i).some((near) => kept[near]));

  const [first, second] = blobsOf(solid, columns, around).sort((a, b) => b.cells - a.cells);
  if (!first || !second) return undefined;
  if (second.cells < Math.max(0.01 * columns * rows, 0.35 * first.cells)) return undefined;
  if (first.left <= second.right && second.left <= first.right) return undefined;
  const eyes = [first, second].sort((a, b) => a.left - b.left).map(ellipseOf);
  const [left, right] = eyes as [Ellipse, Ellipse];
  if (Math.abs(left.cy - right.cy) > 1.5 * Math.max(left.ry, right.ry)) return undefined;
  return [left, right];
}

function blobsOf(
  cells: readonly boolean[],
  columns: number,
  around: (i: number) => number[],
): Blob[] {
  const remaining = new Set(cells.flatMap((isSet, i) => (isSet ? i : [])));
  const blobs: Blob[] = [];
  for (const start of remaining) {
    remaining.delete(start);
    const found = [start];
    // The array grows during this loop.
    for (const i of found) found.push(...around(i).filter((near) => remaining.delete(near)));
    const xs = found.map((i) => i % columns);
    const ys = found.map((i) => Math.floor(i / columns));
    blobs.push({
      cells: found.length,
      left: Math.min(...xs),
      right: Math.max(...xs),
      top: Math.min(...ys),
      bottom: Math.max(...ys),
    });
  }
  return blobs;
}

const ellipseOf = ({ left, right, top, bottom }: Blob): Ellipse => ({
  cx: ((left + right + 1) / 2) * CELL,
  cy: ((top + bottom + 1) / 2) * CELL,
  rx: ((right - left + 1) / 2) * CELL,
  ry: ((bottom - top + 1) / 2) * CELL,
});

/** Whether an iris is visible. An eye of a single tone would only smear. */
export function irisVisible(open: Pixels, w: number, { cx, cy, rx, ry }: Ellipse): boolean {
  const lights: number[] = [];
  for (let y = Math.ceil(cy - 0.7 * ry); y <= cy + 0.7 * ry; y += 2) {
    for (let x = Math.ceil(cx - 0.7 * rx); x <= cx + 0.7 * rx; x += 2) {
      if (((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 > 0.7 ** 2) continue;
      const [r, g, b] = [0, 1, 2].map((i) => Number(open[(y * w + x) * 4 + i]));
      lights.push((0.299 * Number(r) + 0.587 * Number(g) + 0.114 * Number(b)) / 255);
    }
  }
  if (lights.length < 12) return false;
  const mean = lights.reduce((sum, light) => sum + light, 0) / lights.length;
  const spread = lights.reduce((sum, light) => sum + (light - mean) ** 2, 0) / lights.length;
  return Math.sqrt(spread) > IRIS_CONTRAST;
}
