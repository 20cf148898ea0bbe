import { smoothStep } from './pixels';

/** The usual position of a head in a portrait, in shares of the picture. */
export const HEAD = { cx: 0.5, cy: 0.42, rx: 0.34, ry: 0.44 };
const SHOULDERS = { cx: 0.5, cy: 1.08, rx: 0.52, ry: 0.5 };

/** Returns the visible share of a pixel, based only on the usual position of head and shoulders. */
export function vignetteAlpha(x: number, y: number, width: number, height: number): number {
  const inside = headAndShoulders(x / width, y / height).map((far) =>
    smoothStep(0.5 - (far - 1) / 0.09),
  );
  return Math.max(...inside) * smoothStep((y / height - 0.015) / 0.085);
}

/** Returns the distances from the middle of the head and of the shoulders. Both end at 1. */
export const headAndShoulders = (u: number, v: number) =>
  [HEAD, SHOULDERS].map(({ cx, cy, rx, ry }) => Math.hypot((u - cx) / rx, (v - cy) / ry)) as [
    number,
    number,
  ];
