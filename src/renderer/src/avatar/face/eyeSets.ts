import { poseOf } from '#shared/faces/layers';
import { expressionBlinks, type FacepackManifest } from '#shared/faces/pack';
import type { Point } from '../idle/gaze';
import { type Ellipse, findEyes, irisVisible } from './eyeFinder';
import type { Eyes } from './FaceGl';
import type { FaceImageCache } from './imageCache';
import type { PosedExpression } from './scene';
import { Sheet } from './sheet';

export interface FoundEyes {
  /** Undefined where there is no iris to be seen. */
  eyes?: Eyes;
  /** The middle between both. */
  centre?: Point;
}

/** Leaves the lashes and the rim of the eye alone. */
const INNER = { x: 0.88, y: 0.85 };

/** Finds her eyes in the decoded pictures of a look. */
export function lookUpEyes(
  pack: FacepackManifest,
  images: FaceImageCache,
  { expression, pose }: PosedExpression,
): FoundEyes {
  const { base, eyes: drawn } = poseOf(pack, expression, pose) ?? {};
  const box = drawn?.box;
  const open = base && images.get(base);
  const closed = drawn?.closed && images.get(drawn.closed);
  if (!box || !open || !closed || !expressionBlinks(pack, expression)) return {};

  const [left, top, right, bottom] = box;
  const [w, h] = [Math.ceil(right - left), Math.ceil(bottom - top)];
  const sheet = new Sheet();
  sheet.begin(box).drawImage(open, 0, 0);
  const pixels = sheet.pixels();
  sheet.begin(box).drawImage(closed, left, top);
  const found = findEyes(pixels, sheet.pixels(), w, h);
  if (!found) return {};

  const [a, b] = found;
  const centre = { x: left + (a.cx + b.cx) / 2, y: top + (a.cy + b.cy) / 2 };
  if (!found.every((eye) => irisVisible(pixels, w, eye))) return { centre };
  const inPack = ({ cx, cy, rx, ry }: Ellipse): Ellipse => ({
    cx: left + cx,
    cy: top + cy,
    rx: rx * INNER.x,
    ry: ry * INNER.y,
  });
  return { centre, eyes: [inPack(a), inPack(b)] };
}
