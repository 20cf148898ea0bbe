/** A picture of RGBA pixels. */
export interface Pixels {
  data: Uint8ClampedArray<ArrayBuffer>;
  width: number;
  height: number;
}

export type Colour = readonly [number, number, number];

/** Pixels with less opacity than this count as transparent. */
const CLEAR = 24;

export const isClear = ({ data }: Pixels, pixel: number): boolean =>
  (data[4 * pixel + 3] ?? 0) < CLEAR;

export const colourAt = ({ data }: Pixels, pixel: number): Colour => [
  data[4 * pixel] ?? 0,
  data[4 * pixel + 1] ?? 0,
  data[4 * pixel + 2] ?? 0,
];

/** Returns the distance between two colours, up to 442. */
export const colourDistance = (a: Colour, b: Colour): number =>
  Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);

export const median = (values: readonly number[]): number =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

export function medianColour(picture: Pixels, pixels: readonly number[]): Colour {
  const channel = (i: number) => median(pixels.map((pixel) => picture.data[4 * pixel + i] ?? 0));
  return [channel(0), channel(1), channel(2)];
}

/** Calls `visit` with the pixels beside, above and below. */
export function aroundPixel(
  { width, height }: Pixels,
  pixel: number,
  visit: (neighbour: number) => void,
): void {
  const x = pixel % width;
  if (x > 0) visit(pixel - 1);
  if (x < width - 1) visit(pixel + 1);
  if (pixel >= width) visit(pixel - width);
  if (pixel < width * (height - 1)) visit(pixel + width);
}

/** Marks the seeds and all pixels connected to them for which `joins` returns `true`. */
export function flood(
  picture: Pixels,
  marks: Uint8Array,
  seeds: Iterable<number>,
  joins: (pixel: number, from: number) => boolean,
): void {
  const queue = new Int32Array(marks.length);
  let end = 0;
  const visit = (pixel: number, from: number) => {
    if (marks[pixel] || !joins(pixel, from)) return;
    marks[pixel] = 1;
    queue[end++] = pixel;
  };
  for (const seed of seeds) visit(seed, seed);
  for (let at = 0; at < end; at++) {
    const from = queue[at] ?? 0;
    aroundPixel(picture, from, (pixel) => visit(pixel, from));
  }
}

export const smoothStep = (t: number): number => {
  const at = Math.min(Math.max(t, 0), 1);
  return at * at * (3 - 2 * at);
};

/** Returns a copy in which each pixel is the mean of `by` × `by`. */
export function shrink({ data, width, height }: Pixels, by: number): Pixels {
  const small = { width: Math.floor(width / by), height: Math.floor(height / by) };
  const copy = new Uint8ClampedArray(4 * small.width * small.height);
  for (let at = 0; at < copy.length; at++) {
    const [channel, pixel] = [at % 4, Math.floor(at / 4)];
    const [left, top] = [(pixel % small.width) * by, Math.floor(pixel / small.width) * by];
    let sum = 0;
    for (let y = top; y < top + by; y++) {
      for (let x = left; x < left + by; x++) sum += data[4 * (y * width + x) + channel] ?? 0;
    }
    copy[at] = sum / by ** 2;
  }
  return { ...small, data: copy };
}
