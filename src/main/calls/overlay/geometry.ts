import type { Point, Rectangle, Size } from 'electron';
import { type Corner, OVERLAY_ROOM } from '#shared/calls';
import { clamp } from '#shared/numbers';

export type Anchor = Corner | 'center';

const { gap, side, top } = OVERLAY_ROOM;

/** Returns the window size for a row of `count` companions. */
export const rowSize = (count: number, tile: Size): Size => ({
  width: 2 * side + count * tile.width + Math.max(0, count - 1) * gap,
  height: tile.height + top,
});

/** Moves `bounds` into `area`, and shrinks them if they don't fit. */
export function keepInside({ x, y, width, height }: Rectangle, area: Rectangle): Rectangle {
  const size = { width: Math.min(width, area.width), height: Math.min(height, area.height) };
  return {
    ...size,
    x: clamp(x, area.x, area.x + area.width - size.width),
    y: clamp(y, area.y, area.y + area.height - size.height),
  };
}

/** Resizes `bounds` around one corner or the centre. */
export function resizeAt(bounds: Rectangle, size: Size, anchor: Anchor): Rectangle {
  const addedWidth = size.width - bounds.width;
  const addedHeight = size.height - bounds.height;
  const share = (isFar: boolean) => (anchor === 'center' ? 0.5 : isFar ? 1 : 0);
  return {
    ...size,
    x: Math.round(bounds.x - addedWidth * share(anchor.endsWith('r'))),
    y: Math.round(bounds.y - addedHeight * share(anchor.startsWith('b'))),
  };
}

/** Returns the pointer's direction from the window's centre, from -1 to 1 on each axis. */
export function gazeAt(pointer: Point, window: Rectangle, display: Rectangle): Point {
  const centre = { x: window.x + window.width / 2, y: window.y + window.height / 2 };
  return {
    x: clamp((pointer.x - centre.x) / Math.max(1, display.width / 2), -1, 1),
    y: clamp((centre.y - pointer.y) / Math.max(1, display.height / 2), -1, 1),
  };
}
