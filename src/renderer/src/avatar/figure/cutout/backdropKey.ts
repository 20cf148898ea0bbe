import {
  aroundPixel,
  type Colour,
  colourAt,
  colourDistance,
  flood,
  isClear,
  medianColour,
  type Pixels,
} from './pixels';

const TOLERANCE = 34;
/** The minimum share of the rim that must have one colour. */
const RIM_MATCH = 0.82;
/** The possible size of the companion, as shares of the picture. */
const FIGURE = { min: 0.08, max: 0.94 };
const OPAQUE = 200;
const MIN_EDGE_SHARE = 0.12;

export interface Key {
  /** The companion's share of each pixel. */
  alpha: Uint8Array;
  colour: Colour;
  /** The picture already had a transparent background. */
  isOwn?: true;
}

/**
 * Finds a plain backdrop, and returns the mask without it; `undefined` if the backdrop isn't plain.
 */
export function keyAlpha(picture: Pixels): Key | undefined {
  const { data, width, height } = picture;
  const size = width * height;
  if (width < 8 || height < 8 || data.length < 4 * size) return undefined;

  const rim = rimOf(picture);
  if (rim.filter((pixel) => isClear(picture, pixel)).length >= rim.length / 2) {
    const alpha = Uint8Array.from({ length: size }, (_, pixel) => data[4 * pixel + 3] ?? 0);
    if (isFigure(alpha)) return { alpha, colour: [0, 0, 0], isOwn: true };
  }

  const isNear = (colour: Colour) => (pixel: number) =>
    colourDistance(colourAt(picture, pixel), colour) < TOLERANCE;
  const isBackdrop = (colour: Colour) => (pixel: number) =>
    isClear(picture, pixel) || isNear(colour)(pixel);

  const opaque = rim.filter((pixel) => (data[4 * pixel + 3] ?? 0) >= OPAQUE);
  let colour = medianColour(picture, opaque);
  const otherCount = opaque.filter((pixel) => !isNear(colour)(pixel)).length;
  if (rim.length - otherCount < RIM_MATCH * rim.length) return undefined;

  const removed = new Uint8Array(size);
  flood(picture, removed, rim, isBackdrop(colour));
  // If only a thin frame was removed, the actual backdrop is behind it.
  if (removed.reduce((sum, it) => sum + it, 0) < (1 - FIGURE.max) * size) {
    const inner = edgeOf(picture, removed);
    const next = medianColour(picture, inner);
    const matching = inner.filter(isNear(next));
    if (
      inner.length > 0 &&
      matching.length >= RIM_MATCH * inner.length &&
      colourDistance(next, colour) >= TOLERANCE
    ) {
      flood(picture, removed, matching, isBackdrop(next));
      colour = next;
    }
  }

  const alpha = Uint8Array.from({ length: size }, (_, pixel) =>
    removed[pixel] ? 0 : Math.min(255, data[4 * pixel + 3] ?? 0),
  );
  for (const pixel of edgeOf(picture, removed)) {
    const edge = Math.round(255 * edgeShare(picture, removed, pixel, colour));
    alpha[pixel] = Math.min(edge, alpha[pixel] ?? 0);
  }
  return isFigure(alpha) ? { alpha, colour } : undefined;
}

/** Returns the pixels along all edges except the lower one, where the shoulders are. */
export function rimOf({ width, height }: Pixels): number[] {
  const top = Array.from({ length: width }, (_, x) => x);
  const sides = Array.from({ length: height - 1 }, (_, y) => [
    (y + 1) * width,
    (y + 2) * width - 1,
  ]);
  return [...top, ...sides.flat()];
}

function isFigure(alpha: Uint8Array): boolean {
  const share = alpha.reduce((sum, it) => sum + it, 0) / 255 / alpha.length;
  return share >= FIGURE.min && share <= FIGURE.max;
}

/** Returns the remaining pixels next to removed ones. */
function edgeOf(picture: Pixels, removed: Uint8Array): number[] {
  const edge: number[] = [];
  for (let pixel = 0; pixel < removed.length; pixel++) {
    if (removed[pixel]) continue;
    let isEdge = false;
    aroundPixel(picture, pixel, (neighbour) => {
      isEdge ||= removed[neighbour] === 1;
    });
    if (isEdge) edge.push(pixel);
  }
  return edge;
}

/** Returns the companion's share of an edge pixel: more if it differs more from the backdrop. */
function edgeShare(picture: Pixels, removed: Uint8Array, pixel: number, backdrop: Colour): number {
  const { width, height } = picture;
  const distance = (it: number) => colourDistance(colourAt(picture, it), backdrop);
  const [x, y] = [pixel % width, Math.floor(pixel / width)];
  let furthest = distance(pixel);
  for (let row = Math.max(0, y - 1); row <= Math.min(height - 1, y + 1); row++) {
    for (let column = Math.max(0, x - 1); column <= Math.min(width - 1, x + 1); column++) {
      const near = row * width + column;
      if (!removed[near]) furthest = Math.max(furthest, distance(near));
    }
  }
  const floor = TOLERANCE / 2;
  const share = furthest > floor ? (distance(pixel) - floor) / (furthest - floor) : 1;
  return Math.min(1, Math.max(MIN_EDGE_SHARE, share));
}

/** Makes the backdrop transparent, and removes its colour from the companion's edge. */
export function unmixKey({ data }: Pixels, { alpha, colour, isOwn }: Key): void {
  if (isOwn) return;
  for (const [pixel, kept] of alpha.entries()) {
    const share = kept / 255;
    for (let i = 0; share > 0 && share < 1 && i < 3; i++) {
      const at = 4 * pixel + i;
      data[at] = Math.round(((data[at] ?? 0) - (1 - share) * (colour[i] ?? 0)) / share);
    }
    data[4 * pixel + 3] = Math.min(data[4 * pixel + 3] ?? 0, kept);
  }
}
