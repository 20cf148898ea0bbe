import { ctx2d, makeCanvas, type Picture, readPixels } from './canvas';

/** So many samples across and down tell enough. */
const SIDE = 48;
/** Edges are soft, so nothing is opaque all over. */
const OPAQUE = 0.85;

function opacities(picture: Picture) {
  const small = makeCanvas(SIDE, SIDE);
  ctx2d(small, { willReadFrequently: true }).drawImage(picture, 0, 0, SIDE, SIDE);
  return readPixels(small).data.filter((_, i) => i % 4 === 3);
}

const known = new WeakMap<Picture, boolean>();

/** Whether one sees through the part of a picture that the mask covers, as through lace. */
export function isSheer(picture: Picture, mask: Picture): boolean {
  const before = known.get(picture);
  if (before !== undefined) return before;
  const own = opacities(picture);
  let [covered, opaque] = [0, 0];
  for (const [i, share] of opacities(mask).entries()) {
    covered += share;
    opaque += (share * (own[i] ?? 0)) / 255;
  }
  const found = opaque < OPAQUE * covered;
  known.set(picture, found);
  return found;
}
