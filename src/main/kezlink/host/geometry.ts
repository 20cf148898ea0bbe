import type { DockAction, DockButton } from '#shared/entrance/dock';
import type { Rect } from '#shared/entrance/rect';
import { clamp } from '#shared/numbers';

export interface Point {
  x: number;
  y: number;
}

/** What a press may be meant for. */
export type PressTarget = 'her' | DockAction | null;

/** How far beside the companion a press still counts, and how far it counts as a miss. */
const HER_SLOP_PX = 8;
const NEAR_MISS_PX = 48;
const DOCK_HOVER_PX = 28;

/** The height of the companion's face in her box, from the top. */
const GAZE_FACE_Y = 0.22;

export const inside = ({ x, y }: Point, box: Rect): boolean =>
  x >= box.x && x < box.x + box.w && y >= box.y && y < box.y + box.h;

export const growBox = ({ x, y, w, h }: Rect, by: number): Rect => ({
  x: x - by,
  y: y - by,
  w: w + 2 * by,
  h: h + 2 * by,
});

export function unionBox(boxes: readonly Rect[]): Rect | null {
  const nonEmpty = boxes.filter(({ w, h }) => w > 0 && h > 0);
  if (nonEmpty.length === 0) return null;
  const x = Math.min(...nonEmpty.map((box) => box.x));
  const y = Math.min(...nonEmpty.map((box) => box.y));
  const right = Math.max(...nonEmpty.map((box) => box.x + box.w));
  const bottom = Math.max(...nonEmpty.map((box) => box.y + box.h));
  return { x, y, w: right - x, h: bottom - y };
}

/** Returns the part of a box inside an area, or `null` if there is none. */
export function clipBox(box: Rect, area: Rect): Rect | null {
  const x = Math.max(box.x, area.x);
  const y = Math.max(box.y, area.y);
  const w = Math.min(box.x + box.w, area.x + area.w) - x;
  const h = Math.min(box.y + box.h, area.y + area.h) - y;
  return w > 0 && h > 0 ? { x, y, w, h } : null;
}

/** Returns the area in which a press is meant for the companion. */
export const companionArea = (her: Rect): Rect => growBox(her, HER_SLOP_PX);

export function pressTarget(
  point: Point,
  her: Rect | null,
  dock: readonly DockButton[],
): PressTarget {
  const button = dock.find((it) => inside(point, it));
  if (button) return button.id;
  return her && inside(point, companionArea(her)) ? 'her' : null;
}

/** Whether a press was probably meant for the companion, but missed her. */
export const isNearMiss = (point: Point, her: Rect | null): boolean =>
  her !== null && inside(point, growBox(her, NEAR_MISS_PX)) && !inside(point, companionArea(her));

export function isOverDock(point: Point | null, dock: readonly DockButton[]): boolean {
  const all = unionBox(dock);
  return point !== null && all !== null && inside(point, growBox(all, DOCK_HOVER_PX));
}

/**
 * Returns the pointer's position relative to the companion's face. 1 is half the width or height of
 * the display. Returns `null` if she isn't there.
 */
export function gazeSample(cursor: Point, her: Rect | null, display: { w: number; h: number }) {
  if (!her) return null;
  const away = (distance: number, whole: number) => clamp((2 * distance) / whole, -1, 1);
  return {
    x: away(cursor.x - (her.x + her.w / 2), display.w),
    y: away(her.y + her.h * GAZE_FACE_Y - cursor.y, display.h),
  };
}
