import { coloursOf, STEPS, spread } from './colours';
import {
  apart,
  aroundPixel,
  type Colour,
  colourAt,
  flood,
  medianColour,
  type Pixels,
  shrink,
} from './pixels';
import { headAndShoulders } from './vignette';

/** How far hair surely reaches below the top of a head, in parts of the picture's height. */
const HAIR_DEPTH = 0.08;
/** Hair leaves a head above this line. */
const CHIN = 0.4;
/** How far the colour of a ponytail may be from that of the hair on top. */
const HAIR_TOLERANCE = 80;
/** A wall changes its colour less than this from one pixel to the next. */
const WALL_STEP = 18;
/** The smallest ponytail, as a share of the picture. */
const MIN_LOOSE = 0.01;
/** A copy about this high has the colours of a head without its grain. */
const COPY_HEIGHT = 120;
/** The share of a head from which on a colour is one of its own. */
const COMMON = 0.002;
/** How much of what is missing of a head has to have its colours. */
const MISSING_HAIR = 0.6;

/** Adds hair that stands off her head, such as a ponytail: its outline parts it from the wall. */
export function addLooseHair(picture: Pixels, hers: Float32Array): void {
  const { width, height } = picture;
  const isHers = (pixel: number) => (hers[pixel] ?? 0) > 0.5;
  const pixels = [...hers.keys()];
  const rim = pixels.filter((at) => at < width || at % width === 0 || (at + 1) % width === 0);
  const wall = new Uint8Array(hers.length);
  flood(picture, wall, rim, (pixel, from) => {
    const step = apart(colourAt(picture, pixel), colourAt(picture, from));
    return !isHers(pixel) && step < WALL_STEP;
  });

  const head = pixels.slice(0, Math.floor(CHIN * height) * width).filter(isHers);
  const depth = Math.round(HAIR_DEPTH * height) * width;
  const onTop = head.filter((pixel) => !isHers(pixel - depth));
  const [hair, edge] = [onTop, rim].map((part) => medianColour(picture, part)) as [Colour, Colour];
  const beside = new Set<number>();
  for (const pixel of head) aroundPixel(picture, pixel, (neighbour) => beside.add(neighbour));
  const loose = new Uint8Array(hers.length);
  flood(picture, loose, beside, (pixel) => {
    const colour = colourAt(picture, pixel);
    const isHair = apart(colour, hair) < Math.min(HAIR_TOLERANCE, apart(colour, edge));
    return isHair && !isHers(pixel) && !wall[pixel];
  });
  const added = pixels.filter((pixel) => loose[pixel]);
  const isOffHead = (pixel: number) =>
    headAndShoulders((pixel % width) / width, pixel / width / height)[0] > 1;
  const off = added.filter(isOffHead).length;
  // A few pixels are a single strand, or a line on the wall. The wall also reaches the edge.
  if (off < Math.max(MIN_LOOSE * pixels.length, added.length / 2)) return;
  if (rim.some((pixel) => loose[pixel])) return;
  for (const pixel of added) hers[pixel] = 1;
}

/** Whether most of what is missing of a head is hair, as in a close portrait, whose edge cuts it. */
export function isHairMissing(picture: Pixels, hers: Float32Array, head: Float32Array): boolean {
  const by = Math.max(1, Math.round(picture.height / COPY_HEIGHT));
  const copy = shrink(picture, by);
  const kept = new Float32Array(STEPS ** 3);
  const missing: number[] = [];
  let size = 0;
  for (const [pixel, colour] of coloursOf(copy).entries()) {
    const at = by * (Math.floor(pixel / copy.width) * picture.width + (pixel % copy.width));
    if ((head[at] ?? 0) < 0.9) continue;
    if ((hers[at] ?? 0) < 0.5) missing.push(colour);
    else {
      kept[colour] = (kept[colour] ?? 0) + 1;
      size++;
    }
  }
  const common = spread(kept);
  const hair = missing.filter((colour) => (common[colour] ?? 0) > COMMON * size);
  return hair.length > MISSING_HAIR * missing.length;
}
