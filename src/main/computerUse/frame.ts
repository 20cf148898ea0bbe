import type { Rect } from '#shared/entrance/rect';
import { clamp } from '#shared/numbers';
import { clipBox, type Point } from '../kezlink/host/geometry';
import type { DisplayInfo, Screenshot } from './helper/protocol';

/** A picture of the shared window, and when it was taken. */
export interface Frame extends Screenshot {
  capturedAt: number;
}

/** The part of the screen that a picture shows, in points, and the picture's size in pixels. */
export type FrameGeometry = Pick<Frame, 'rect' | 'width' | 'height'>;

/** The largest picture that a model accepts. */
export interface FrameBudget {
  maxLongEdge: number;
  maxTokens: number;
}

export const FRAME_MAX_EDGE = 1280;
/** Models read pictures in squares of this size, one token each. */
const PATCH_PX = 28;
const SHARP_MODELS = /sonnet-5|opus-5|fable-5/i;

/** Returns the point on the screen at the centre of a picture's pixel. */
export function imageToGlobal({ x, y }: Point, { rect, width, height }: FrameGeometry): Point {
  return {
    x: rect.x + (clamp(x, 0, width - 1) + 0.5) * (rect.w / width),
    y: rect.y + (clamp(y, 0, height - 1) + 0.5) * (rect.h / height),
  };
}

/** Returns the pixel that shows a point. It may be outside of the picture. */
export const globalToImage = ({ x, y }: Point, { rect, width, height }: FrameGeometry): Point => ({
  x: Math.floor(((x - rect.x) * width) / rect.w),
  y: Math.floor(((y - rect.y) * height) / rect.h),
});

/** Returns the display that shows the largest part of an area. */
export function displayForRect(
  displays: readonly DisplayInfo[],
  rect: Rect,
): DisplayInfo | undefined {
  let best: DisplayInfo | undefined;
  let largest = 0;
  for (const display of displays) {
    const shown = clipBox(rect, display.bounds);
    if (!shown || shown.w * shown.h <= largest) continue;
    best = display;
    largest = shown.w * shown.h;
  }
  return best;
}

export const nativePixelSize = ({ w, h }: Rect, scale: number) => ({
  width: Math.round(w * scale),
  height: Math.round(h * scale),
});

export const visualTokens = (width: number, height: number): number =>
  Math.ceil(width / PATCH_PX) * Math.ceil(height / PATCH_PX);

export function budgetForModel(model: string, maxEdge = FRAME_MAX_EDGE): FrameBudget {
  return SHARP_MODELS.test(model)
    ? { maxLongEdge: Math.min(maxEdge, 2576), maxTokens: 4784 }
    : { maxLongEdge: Math.min(maxEdge, 1568), maxTokens: 1568 };
}

/** Returns the largest size that a model accepts. Pictures are never enlarged. */
export function fitToBudget(w: number, h: number, { maxLongEdge, maxTokens }: FrameBudget) {
  if (!(w > 0 && h > 0)) throw new Error('fitToBudget: empty source');
  let scale = Math.min(
    1,
    maxLongEdge / Math.max(w, h),
    Math.sqrt((maxTokens * PATCH_PX ** 2) / (w * h)),
  );
  const size = () => ({
    width: Math.max(1, Math.floor(w * scale)),
    height: Math.max(1, Math.floor(h * scale)),
  });
  let { width, height } = size();
  while (visualTokens(width, height) > maxTokens && width > 1 && height > 1) {
    scale *= 0.995;
    ({ width, height } = size());
  }
  return { width, height, scale: width / w };
}

/** Returns which part of which display to capture, and in what size. */
export function planCapture(target: Rect, displays: readonly DisplayInfo[], budget: FrameBudget) {
  const display = displayForRect(displays, target);
  const rect = display && clipBox(target, display.bounds);
  if (!display || !rect) return undefined;
  const pixels = nativePixelSize(rect, display.scale);
  const { width, height } = fitToBudget(pixels.width, pixels.height, budget);
  return { rect, displayId: display.id, width, height };
}
