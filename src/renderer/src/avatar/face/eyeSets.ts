import { poseOf } from '#shared/faces/layers';
import { expressionBlinks, type FacepackManifest } from '#shared/faces/pack';
import type { Point } from '../idle/gaze';
import { type Ellipse, findEyes, irisVisible } from './eyeFinder';
import type { Eyes } from './FaceGl';
import type { FaceImageCache } from './imageCache';
import type { PosedExpression } from './scene';
import { Sheet } from './sheet';

export interface FoundEyes {
  /** Missing if no iris is visible. */
  eyes?: Eyes;
  /** The point between both eyes. */
  centre?: Point;
}

/** Shrinks the ellipses, to exclude the lashes and the rims. */
const INNER = { x: 0.88, y: 0.85 };

/** Finds the eyes in the loaded pictures of an expression and pose. */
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
  sheet.prepare(box).drawImage(open, 0, 0);
  const pixels = sheet.pixels();
  sheet.prepare(box).drawImage(closed, left, top);
  const found = findEyes(pixels, sheet.pixels(), w, h);
  if (!found) return {};

  const [a, b] = found;
  const centre = { x: left + (a.cx + b.cx) / 2, y: top + (a.cy + b.cy) / 2 };
  if (!found.every((eye) => irisVisible(pixels, w, eye))) return { centre };
  const toPackCoordinates = ({ cx, cy, rx, ry }: Ellipse): Ellipse => ({
    cx: left + cx,
    cy: top + cy,
    rx: rx * INNER.x,
    ry: ry * INNER.y,
  });
  return { centre, eyes: [toPackCoordinates(a), toPackCoordinates(b)] };
}
