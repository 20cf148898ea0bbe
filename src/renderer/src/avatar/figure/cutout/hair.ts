import { coloursOf, STEPS, spread } from './colours';
import { apart, aroundPixel, colourAt, flood, medianColour, type Pixels } from './pixels';

/** How far hair surely reaches below the top of a head, in parts of the picture's height. */
const HAIR_DEPTH = 0.08;
/** Hair leaves a head above this line. */
const CHIN = 0.4;
/** How far the colour of a ponytail may be from that of the hair on top. */
const HAIR_TOLERANCE = 110;
/** A wall changes its colour less than this from one pixel to the next. */
const WALL_STEP = 18;
/** The smallest ponytail, as a share of the picture. */
const MIN_LOOSE = 0.01;
/** The share of a head from which on a colour is one of its own. */
const COMMON = 0.002;
/** How much of what is missing of a head has to have its colours. */
const MISSING_HAIR = 0.55;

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
  const hair = medianColour(picture, onTop);
  const beside = new Set<number>();
  for (const pixel of head) aroundPixel(picture, pixel, (neighbour) => beside.add(neighbour));
  const loose = new Uint8Array(hers.length);
  flood(picture, loose, beside, (pixel) => {
    const isHair = apart(colourAt(picture, pixel), hair) < HAIR_TOLERANCE;
    return isHair && !isHers(pixel) && !wall[pixel];
  });
  const added = pixels.filter((pixel) => loose[pixel]);
  // A few pixels are a single strand, or a line on the wall.
  if (added.length < MIN_LOOSE * pixels.length) return;
  for (const pixel of added) hers[pixel] = 1;
}

/** Whether most of what is missing of a head is hair, as in a close portrait, whose edge cuts it. */
export function isHairMissing(picture: Pixels, hers: Float32Array, head: Float32Array): boolean {
  const colours = coloursOf(picture);
  const kept = new Float32Array(STEPS ** 3);
  const missing: number[] = [];
  let size = 0;
  for (const [pixel, colour] of colours.entries()) {
    if ((head[pixel] ?? 0) < 0.9) continue;
    if ((hers[pixel] ?? 0) < 0.5) missing.push(colour);
    else {
      kept[colour] = (kept[colour] ?? 0) + 1;
      size++;
    }
  }
  const common = spread(kept);
  const hair = missing.filter((colour) => (common[colour] ?? 0) > COMMON * size);
  return hair.length > MISSING_HAIR * missing.length;
}
