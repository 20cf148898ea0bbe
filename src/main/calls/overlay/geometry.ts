import type { Point, Rectangle, Size } from 'electron';
import { type Corner, OVERLAY_ROOM } from '#shared/calls';
import { clamp } from '#shared/numbers';

export type Anchor = Corner | 'center';

const { gap, side, top } = OVERLAY_ROOM;

/** How large a row of companions is. */
export const rowSize = (count: number, tile: Size): Size => ({
  width: 2 * side + count * tile.width + Math.max(0, count - 1) * gap,
  height: tile.height + top,
});

/** Puts something into an area, smaller if it must be. */
export function keepInside({ x, y, width, height }: Rectangle, area: Rectangle): Rectangle {
  const size = { width: Math.min(width, area.width), height: Math.min(height, area.height) };
  return {
    ...size,
    x: clamp(x, area.x, area.x + area.width - size.width),
    y: clamp(y, area.y, area.y + area.height - size.height),
  };
}

/** Another size, with one corner or the middle where it was. */
export function resizeAt(bounds: Rectangle, size: Size, anchor: Anchor): Rectangle {
  const wider = size.width - bounds.width;
  const higher = size.height - bounds.height;
  const share = (isFar: boolean) => (anchor === 'center' ? 0.5 : isFar ? 1 : 0);
  return {
    ...size,
    x: Math.round(bounds.x - wider * share(anchor.endsWith('r'))),
    y: Math.round(bounds.y - higher * share(anchor.startsWith('b'))),
  };
}

/** Where the pointer is for somebody in the middle of a window, from -1 to 1 each way. */
export function gazeAt(pointer: Point, window: Rectangle, display: Rectangle): Point {
  const from = { x: window.x + window.width / 2, y: window.y + window.height / 2 };
  return {
    x: clamp((pointer.x - from.x) / Math.max(1, display.width / 2), -1, 1),
    y: clamp((from.y - pointer.y) / Math.max(1, display.height / 2), -1, 1),
  };
}
