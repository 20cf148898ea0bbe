import { smoothStep } from './pixels';

/** Where a head is in a portrait, in parts of it. */
export const HEAD = { cx: 0.5, cy: 0.42, rx: 0.34, ry: 0.44 };
const SHOULDERS = { cx: 0.5, cy: 1.08, rx: 0.52, ry: 0.5 };

/** How much of a pixel shows where nothing else tells her from what is behind her: head and shoulders. */
export function vignetteAlpha(x: number, y: number, width: number, height: number): number {
  const [u, v] = [x / width, y / height];
  const inside = ({ cx, cy, rx, ry }: typeof HEAD) =>
    smoothStep(0.5 - (Math.hypot((u - cx) / rx, (v - cy) / ry) - 1) / 0.09);
  return Math.max(inside(HEAD), inside(SHOULDERS)) * smoothStep((v - 0.015) / 0.085);
}
