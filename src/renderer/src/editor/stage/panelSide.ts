import { clamp } from '#shared/numbers';
import type { RoomViewport } from '#shared/rooms/drawing/viewport';
import type { PlacementRegions } from '#shared/rooms/placement/regions';
import type { RoomState } from '#shared/rooms/state';

/** How wide a strip at the edge of the window the panels cover. */
const PANEL_ZONE_PX = 410;

/** From where to where in the window the panels leave the room free. */
export function freeWidth(side: 'left' | 'right', width: number): [from: number, to: number] {
  // In a narrow window there is no place beside them.
  if (width < 2 * PANEL_ZONE_PX) return [0, width];
  return side === 'left' ? [PANEL_ZONE_PX, width] : [0, width - PANEL_ZONE_PX];
}

/** The side where panels leave a place of the window free: the given one, if it does. */
export function sideBeside(side: 'left' | 'right', x: number, width: number): 'left' | 'right' {
  const [from, to] = freeWidth(side, width);
  if (x < from) return 'right';
  return x > to ? 'left' : side;
}

type Span = readonly [from: number, to: number];

/** The side on which panels hide less of where items can stand, and of those that do. */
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
  const places = surfaces.map((surface) =>
    surface.kind === 'area'
      ? spanOf(...surface.face.map(([x]) => x))
      : spanOf(surface.seg[0], surface.seg[2]),
  );
  const taken = items.map(({ x }) => spanOf(x));
  const hidden = (from: number) => {
    const strip: Span = [from, from + PANEL_ZONE_PX];
    const sum = (spans: readonly Span[]) =>
      spans.reduce((total, span) => total + shareIn(span, strip), 0);
    return sum(places) + sum(taken) / 2;
  };
  return hidden(width - PANEL_ZONE_PX) < hidden(0) ? 'right' : 'left';
}

/** How much of a span lies in a strip. */
function shareIn([from, to]: Span, [start, end]: Span) {
  if (to - from < 1) return from >= start && from <= end ? 1 : 0;
  return (clamp(to, start, end) - clamp(from, start, end)) / (to - from);
}
