import { RAYS, radialTrace, rayWeights } from './outline';
import { median, type Pixels, smoothStep } from './pixels';
import { topTrace } from './topEdge';
import { HEAD, vignetteAlpha } from './vignette';

/** The head begins above this, or it wasn't found. */
const HEAD_TOP = 0.24;
const SMOOTH_RAYS = 28;

/** How much of each pixel shows of a portrait whose backdrop isn't plain. */
export function portraitMatte(picture: Pixels): Float32Array {
  const { width, height } = picture;
  const top = findTop(picture);
  const silhouette = top && silhouetteOf(picture);
  return Float32Array.from({ length: width * height }, (_, pixel) => {
    const [x, y] = [pixel % width, Math.floor(pixel / width)];
    const hers = Math.max(vignetteAlpha(x, y, width, height), silhouette?.(x, y) ?? 0);
    return hers * (top?.(x, y) ?? 1);
  });
}

type Share = (x: number, y: number) => number;

/** Cuts off the backdrop above the head, where one sees how deep it reaches. */
function findTop(picture: Pixels): Share | undefined {
  const { width, height } = picture;
  const depth = topTrace(picture);
  const centre = depth.subarray(Math.round(width * 0.42), Math.round(width * 0.58));
  const steps = [...centre].slice(1).map((it, i) => Math.abs(it - (centre[i] ?? 0)));
  const isRough = steps.reduce((sum, it) => sum + it, 0) / Math.max(1, steps.length) > 1;
  if (isRough || median([...centre]) > HEAD_TOP * height) return undefined;
  // Beside the head the backdrop goes on, and fades out instead.
  const lowest = Math.max(...depth);
  const soft = Math.max(2, height * 0.006);
  return (x, y) => {
    const from = depth[x] ?? 0;
    const fade = from >= lowest ? height * 0.12 : soft;
    return smoothStep((y - from) / fade);
  };
}

/** Everything within her outline, where it was found. */
function silhouetteOf(picture: Pixels): Share | undefined {
  const { width, height } = picture;
  const outline = radialTrace(picture);
  const weights = rayWeights(outline);
  if (!weights.some((weight) => weight > 0)) return undefined;
  const stop = smoothed(outline.stop);
  const [cx, cy] = [HEAD.cx * width, HEAD.cy * height];
  return (x, y) => {
    const angle = Math.atan2(x - cx, cy - y);
    const ray = (Math.round((angle * RAYS) / (2 * Math.PI)) + RAYS) % RAYS;
    const weight = weights[ray] ?? 0;
    return weight === 0
      ? 0
      : weight * smoothStep(((stop[ray] ?? 0) - Math.hypot(x - cx, y - cy)) / 3 + 0.5);
  };
}

const smoothed = (stop: Float32Array): Float32Array =>
  stop.map((own, ray) => {
    if (Number.isNaN(own)) return own;
    const near = Array.from(
      { length: 2 * SMOOTH_RAYS + 1 },
      (_, i) => stop[(ray + i - SMOOTH_RAYS + RAYS) % RAYS] ?? Number.NaN,
    );
    return median(near.filter((it) => !Number.isNaN(it)));
  });
