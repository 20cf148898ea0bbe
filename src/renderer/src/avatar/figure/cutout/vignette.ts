import { smoothStep } from './pixels';

/** The usual position of a head in a portrait, in shares of the picture. */
export const HEAD = { cx: 0.5, cy: 0.42, rx: 0.34, ry: 0.44 };
const SHOULDERS = { cx: 0.5, cy: 1.08, rx: 0.52, ry: 0.5 };

/** The height that stays in place if the head is larger than usual, as a share of the picture. */
const ZOOM_AT = 0.36;

/**
 * Returns the visible share of a pixel, based only on the usual position of head and shoulders.
 * `zoom` is how much larger than usual they are.
 */
export function vignetteAlpha(
  x: number,
  y: number,
  width: number,
  height: number,
  zoom = 1,
): number {
  const [u, v] = [0.5 + (x / width - 0.5) / zoom, ZOOM_AT + (y / height - ZOOM_AT) / zoom];
  const inside = headAndShoulders(u, v).map((far) => smoothStep(0.5 - (far - 1) / 0.09));
  return Math.max(...inside) * smoothStep(((y / height - 0.015) * zoom ** 2) / 0.085);
}

/** Returns the distances from the middle of the head and of the shoulders. Both end at 1. */
export const headAndShoulders = (u: number, v: number) =>
  [HEAD, SHOULDERS].map(({ cx, cy, rx, ry }) => Math.hypot((u - cx) / rx, (v - cy) / ry)) as [
    number,
    number,
  ];
