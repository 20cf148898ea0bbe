import { clamp } from '#shared/numbers';
import type { RoomViewport } from '#shared/rooms/drawing/viewport';
import type { PlacementRegions } from '#shared/rooms/placement/regions';
import type { RoomState } from '#shared/rooms/state';

/** The width of the strip that panels cover at the window's edge. */
const PANEL_ZONE_PX = 410;

/** Returns the horizontal range of the window beside the panels. */
export function freeWidth(side: 'left' | 'right', width: number): [from: number, to: number] {
  // A narrow window has no space beside the panels.
  if (width < 2 * PANEL_ZONE_PX) return [0, width];
  return side === 'left' ? [PANEL_ZONE_PX, width] : [0, width - PANEL_ZONE_PX];
}

/** Returns the side where panels don't cover `x`. If both sides are free, keeps the given one. */
export function sideBeside(side: 'left' | 'right', x: number, width: number): 'left' | 'right' {
  const [from, to] = freeWidth(side, width);
  if (x < from) return 'right';
  return x > to ? 'left' : side;
}

type Span = readonly [from: number, to: number];

/** Returns the side on which panels hide fewer surfaces and items. */
export function placementPanelSide(
  { surfaces }: PlacementRegions,
  { items }: RoomState,
  { scale, left }: RoomViewport,
  width: number,
): 'left' | 'right' {
  if (scale === 0 || width < 2 * PANEL_ZONE_PX) return 'left';
  const spanOf = (...xs: number[]): Span => [
    left + Math.min(...xs) * scale,
    left + Math.max(...xs) * scale,
  ];
  const surfaceSpans = surfaces.map((surface) =>
    surface.kind === 'area'
      ? spanOf(...surface.face.map(([x]) => x))
      : spanOf(surface.seg[0], surface.seg[2]),
  );
  const itemSpans = items.map(({ x }) => spanOf(x));
  const hidden = (from: number) => {
    const strip: Span = [from, from + PANEL_ZONE_PX];
    const sum = (spans: readonly Span[]) =>
      spans.reduce((total, span) => total + shareIn(span, strip), 0);
    return sum(surfaceSpans) + sum(itemSpans) / 2;
  };
  return hidden(width - PANEL_ZONE_PX) < hidden(0) ? 'right' : 'left';
}

/** Returns how much of a span is inside a strip, from 0 to 1. */
function shareIn([from, to]: Span, [start, end]: Span) {
  if (to - from < 1) return from >= start && from <= end ? 1 : 0;
  return (clamp(to, start, end) - clamp(from, start, end)) / (to - from);
}
