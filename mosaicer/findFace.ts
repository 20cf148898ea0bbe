import { apart, type Colour } from './colour';
import { meanOf } from './palette';
import type { Picture } from './picture';

/** The middle between the eyes, and the distance between them. */
export interface FacePlace {
  x: number;
  y: number;
  eyes: number;
}

interface Patch {
  mean: Colour;
  /** How much light and dark pixels differ in it. */
  contrast: number;
}

/** Finds a face: two similar spots with high contrast above even cheeks of one colour. */
export function findFace(picture: Picture): FacePlace {
  const patch = patches(picture);
  const { width, height } = picture;
  const size = Math.min(width, 0.75 * height);
  let best: FacePlace = { x: width / 2, y: 0.45 * height, eyes: USUAL_EYES * size };
  let bestScore = Number.NEGATIVE_INFINITY;
  for (let eyes = 0.1 * size; eyes < 0.42 * size; eyes *= 1.12) {
    for (let y = 0.12 * height; y < 0.75 * height; y += 3) {
      for (let x = 0.22 * width; x < 0.78 * width; x += 3) {
        const against = unusual(x / width, y / height, eyes / size);
        const score = faceLike(patch, x, y, eyes, bestScore + against) - against;
        if (score > bestScore) [best, bestScore] = [{ x, y, eyes }, score];
      }
    }
  }
  return centre(picture, best);
}

/** Moves each eye to the middle of the pixels there that aren't skin. */
function centre(picture: Picture, { x, y, eyes }: FacePlace): FacePlace {
  const skin = meanOf(
    picture.within(x - 0.1 * eyes, y + 0.28 * eyes, x + 0.1 * eyes, y + 0.45 * eyes),
  );
  const reach = 0.32 * eyes;
  const [left, right] = [x - eyes / 2, x + eyes / 2].map((from) => {
    let at = { x: from, y };
    for (let round = 0; round < 4; round++) {
      const sum = { x: 0, y: 0, weight: 1e-6 };
      for (let down = -reach; down <= reach; down++) {
        for (let aside = -reach; aside <= reach; aside++) {
          const colour = picture.at(at.x + aside, at.y + down);
          const weight = colour ? apart(colour, skin) ** 2 : 0;
          sum.x += weight * aside;
          sum.y += weight * down;
          sum.weight += weight;
        }
      }
      at = { x: at.x + sum.x / sum.weight, y: at.y + sum.y / sum.weight };
    }
    return at;
  }) as [{ x: number; y: number }, { x: number; y: number }];
  const centred = {
    x: (left.x + right.x) / 2,
    y: (left.y + right.y) / 2,
    eyes: right.x - left.x,
  };
  // Ignore a large shift: dark hair beside an eye causes it.
  const isNear =
    Math.abs(Math.log(centred.eyes / eyes)) < 0.45 && Math.abs(centred.x - x) < 0.35 * eyes;
  return isNear ? centred : { x, y, eyes };
}

/** The usual distance between the eyes in a portrait, as a share of its width. */
const USUAL_EYES = 0.19;

/** Returns a penalty for an unusual place. Faces are mostly in the middle of the upper half. */
const unusual = (x: number, y: number, eyes: number) =>
  0.32 * (x - 0.5) ** 2 +
  3.1 * Math.max(Math.abs(y - 0.385) - 0.135, 0) ** 2 +
  0.18 * Math.log(eyes / USUAL_EYES) ** 2;

/** The most that everything except the eyes can add to the score. */
const MAX_BESIDE_EYES = 0.15;

/**
 * Scores a possible face. The weights were found by trial on many kinds of portraits. Stops early
 * if the score can't reach `least`.
 */
function faceLike(patch: PatchOf, x: number, y: number, eyes: number, least: number): number {
  const [leftX, rightX] = [x - eyes / 2, x + eyes / 2];
  const r = 0.24 * eyes;
  const left = patch(leftX, y, r);
  const right = patch(rightX, y, r);
  const contrast = Math.min(left.contrast, right.contrast, 0.25);
  if (contrast < 0.03 || contrast + MAX_BESIDE_EYES < least) return Number.NEGATIVE_INFINITY;

  const nose = patch(x, y + 0.36 * eyes, 0.1 * eyes);
  const skin = nose.mean;
  const cheeks = [leftX, rightX].map((side) => patch(side, y + 0.62 * eyes, 0.13 * eyes));
  const jaws = [leftX, rightX].map((side) => patch(side, y + 0.85 * eyes, 0.12 * eyes));
  // An edge, such as that of the hair, has skin on one side only.
  const around = [
    patch(x, y - 0.3 * eyes, 0.08 * eyes),
    patch(x - 0.16 * eyes, y + 0.1 * eyes, 0.05 * eyes),
    patch(x + 0.16 * eyes, y + 0.1 * eyes, 0.05 * eyes),
  ];
  const contrasts = (all: Patch[]) => all.reduce((sum, each) => sum + each.contrast, 0);
  const unlike = (all: Patch[]) => all.reduce((sum, each) => sum + apart(each.mean, skin), 0);
  const mouth = patch(x, y + 0.95 * eyes, 0.2 * eyes).contrast;
  const darkness = Math.max(
    skin[0] - patch(leftX, y, 0.1 * eyes).mean[0],
    skin[0] - patch(rightX, y, 0.1 * eyes).mean[0],
    0,
  );
  return (
    contrast +
    0.06 * darkness +
    0.125 * contrasts(jaws) +
    (isSkin(skin) ? 0.05 : 0) -
    // Dark skin colours here are mostly hair or shadow.
    (skin[0] < 0.3 ? 0.1 : 0) -
    0.13 * (contrasts(cheeks) + 0.5 * nose.contrast) -
    0.11 * unlike(cheeks) -
    0.04 * unlike(jaws) -
    0.07 * unlike(around) -
    0.1 * (apart(left.mean, right.mean) + Math.abs(left.contrast - right.contrast)) -
    0.124 * (slope(patch, leftX, y, r) + slope(patch, rightX, y, r)) -
    0.124 * Math.min(mouth, 0.1)
  );
}

/** Returns how much two halves of a patch differ, which shows an edge such as that of the hair. */
function slope(patch: PatchOf, x: number, y: number, r: number): number {
  const half = r / 2;
  const [up, down] = [patch(x, y - half, half), patch(x, y + half, half)];
  const [left, right] = [patch(x - half, y, half), patch(x + half, y, half)];
  return Math.max(apart(up.mean, down.mean), apart(left.mean, right.mean));
}

/** Returns whether a colour can be human skin: some orange, from pale to dark. */
export function isSkin([light, red, yellow]: Colour): boolean {
  const hue = Math.atan2(yellow, red);
  return light > 0.25 && hue > 0.35 && hue < 1.4 && Math.hypot(red, yellow) > 0.025;
}

type PatchOf = (x: number, y: number, radius: number) => Patch;

type Sums = Float64Array;

/** Prepares sums, so that the mean of any rectangle is quick to get. */
function patches(picture: Picture): PatchOf {
  const { width, height } = picture;
  const row = width + 1;
  const sums = Array.from({ length: 4 }, () => new Float64Array(row * (height + 1)));
  for (let y = 0; y < height; y++) {
    const line = [0, 0, 0, 0];
    for (let x = 0; x < width; x++) {
      const [light, red, yellow] = picture.at(x, y) ?? [0.5, 0, 0];
      for (const [i, value] of [light, red, yellow, light * light].entries()) {
        line[i] = (line[i] ?? 0) + value;
        const sum = sums[i] as Float64Array;
        sum[(y + 1) * row + x + 1] = (sum[y * row + x + 1] ?? 0) + (line[i] ?? 0);
      }
    }
  }
  const [lights, reds, yellows, squares] = sums as [Sums, Sums, Sums, Sums];
  return (x, y, radius) => {
    const left = Math.max(Math.round(x - radius), 0);
    const right = Math.min(Math.round(x + radius) + 1, width);
    const top = Math.max(Math.round(y - radius), 0) * row;
    const bottom = Math.min(Math.round(y + radius) + 1, height) * row;
    const size = Math.max(((right - left) * (bottom - top)) / row, 1);
    const mean = (sum: Sums) =>
      (Number(sum[bottom + right]) -
        Number(sum[top + right]) -
        Number(sum[bottom + left]) +
        Number(sum[top + left])) /
      size;
    const light = mean(lights);
    return {
      mean: [light, mean(reds), mean(yellows)],
      contrast: Math.sqrt(Math.max(mean(squares) - light ** 2, 0)),
    };
  };
}
