import { ctx2d, makeCanvas, type Picture, readPixels } from './canvas';

/** The number of samples in each direction. */
const SAMPLES = 48;
/** Lower than 1, because the edges of opaque pictures are soft. */
const OPAQUE = 0.85;

function opacities(picture: Picture) {
  const small = makeCanvas(SAMPLES, SAMPLES);
  ctx2d(small, { willReadFrequently: true }).drawImage(picture, 0, 0, SAMPLES, SAMPLES);
  return readPixels(small).data.filter((_, i) => i % 4 === 3);
}

const known = new WeakMap<Picture, boolean>();

/** Whether the masked part of a picture is see-through, such as lace. */
export function isSheer(picture: Picture, mask: Picture): boolean {
  const before = known.get(picture);
  if (before !== undefined) return before;
  const pictureOpacities = opacities(picture);
  let [covered, opaque] = [0, 0];
  for (const [i, share] of opacities(mask).entries()) {
    covered += share;
    opaque += (share * (pictureOpacities[i] ?? 0)) / 255;
  }
  const result = opaque < OPAQUE * covered;
  known.set(picture, result);
  return result;
}
