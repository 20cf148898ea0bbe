import type { Box } from '../manifest';
import type { ItemLayer } from './plan';

/** The position of an item that has sunk into something soft, in canvas pixels. */
export interface SinkLook {
  /** How far its picture is moved down. */
  shift: number;
  /** The picture fades out between these two heights. */
  fadeTop: number;
  fadeEnd: number;
  /** The height of the surface. */
  contact: number;
}

export function sinkLook({ sink, y }: ItemLayer): SinkLook | null {
  if (!sink || !(sink.depth > 0)) return null;
  const { depth, foot } = sink;
  const contact = y - foot;
  return {
    shift: depth,
    fadeTop: contact - depth * 0.35,
    fadeEnd: contact + Math.max(1, depth * 0.2),
    contact,
  };
}

export const sunkRect = ([x, y, w, h]: Box, { shift }: SinkLook): Box => [x, y + shift, w, h];

type Span = [left: number, right: number];

/**
 * Returns the left and right end of the sunk picture on the surface, from its lowest line that
 * isn't nearly transparent. `alphaAt` reads the picture without mirroring.
 */
export function baseSpan(
  { flip }: ItemLayer,
  { fadeTop, fadeEnd, shift }: SinkLook,
  [width, height]: readonly [width: number, height: number],
  [x, y, w, h]: Box,
  alphaAt: (u: number, v: number) => number,
): Span | null {
  if (![width, height, w, h].every((length) => length > 0)) return null;
  const lineAt = (level: number) => Math.floor(((level - y) / h) * height);
  const columns = Array.from({ length: width }, (_, u) => u);
  const last = Math.max(0, lineAt(fadeTop - 2 * shift));
  for (let v = Math.min(height - 1, lineAt(fadeEnd)); v >= last; v--) {
    const isSolid = (u: number) => alphaAt(u, v) > 140;
    const first = columns.find(isSolid);
    if (first === undefined) continue;
    const end = (columns.findLast(isSolid) ?? first) + 1;
    const [from, to] = flip ? [width - end, width - first] : [first, end];
    return [x + (from / width) * w, x + (to / width) * w];
  }
  return null;
}

interface ContactShadow {
  cx: number;
  cy: number;
  rx: number;
  ry: number;
  alpha: number;
}

export function contactShadow(
  { x }: ItemLayer,
  { contact, shift }: SinkLook,
  base: Span | null,
  spriteW: number,
): ContactShadow {
  const [left, right] = base ?? [x - spriteW * 0.3, x + spriteW * 0.3];
  const rx = Math.max(4, (right - left) / 2 + 3);
  const ry = Math.max(3, rx * 0.12 + shift * 0.3);
  return { cx: (left + right) / 2, cy: contact, rx, ry, alpha: 0.32 };
}
