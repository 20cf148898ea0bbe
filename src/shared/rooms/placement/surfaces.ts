import type { Component, Point, Polygon, Segment } from '../manifest';
import type { SlotId } from '../names';
import { boxPolygon, edgeOf, edges, polygonBounds } from '../polygon';

type Span = [min: number, max: number];

interface OnPiece {
  /** The slot of the furniture, and its drawing order. */
  slot: SlotId;
  z: number;
  /** The range for the drawing order of the items on it. */
  band: Span;
}

interface LineSurface extends OnPiece {
  kind: 'line';
  seg: Segment;
}

export interface AreaSurface extends OnPiece {
  kind: 'area';
  /** The area that items may touch. */
  poly: Polygon;
  /** The area as defined by the pack. */
  face: Polygon;
  /** The part that is drawn again in front of the items. */
  lip: Polygon | null;
  /** The part of an item that the lip doesn't hide. */
  keep: Polygon | null;
  /** How far items sink in. */
  sink: number;
  /** Its long direction, and its extent along and across it. */
  axis: Point;
  along: Span;
  across: Span;
}

/** The places for items on a piece of furniture. */
export type Surface = LineSurface | AreaSurface;

/** How far the surface continues under its lip. */
const LIP_TUCK = 10;
/** How far beyond the ends of a lip items are also cut off. */
const KEEP_MARGIN = 400;
/** The range that a slot's surfaces share, between its drawing order and the next. */
const TOP_Z_LO = 0.5;
const TOP_Z_HI = 0.95;

const spanOf = (values: number[]): Span => [Math.min(...values), Math.max(...values)];

function longDirection(polygon: Polygon): Point {
  const lengthOf = ([x1, y1, x2, y2]: Segment) => Math.hypot(x2 - x1, y2 - y1);
  const longest = edges(polygon).reduce((best, edge) =>
    lengthOf(edge) > lengthOf(best) ? edge : best,
  );
  const length = lengthOf(longest);
  if (length === 0) return [1, 0];
  const [x, y] = [(longest[2] - longest[0]) / length, (longest[3] - longest[1]) / length];
  return x < 0 || (x === 0 && y < 0) ? [-x, -y] : [x, y];
}

/** Returns everything above the lower edge of a lip. */
function lipKeep(lip: Polygon): Polygon {
  const outline = edgeOf(lip);
  const [first, last] = [outline[0], outline.at(-1)];
  if (!first || !last || outline.length < 2) return lip;
  const [[x0, y0], [x1, y1]] = [first, last];
  const slope = x1 > x0 ? (y1 - y0) / (x1 - x0) : 0;
  const ceiling = Math.min(y0, y1) - KEEP_MARGIN * (1 + Math.abs(slope)) - 10_000;
  return [
    [x0 - KEEP_MARGIN, ceiling],
    [x0 - KEEP_MARGIN, y0 - KEEP_MARGIN * slope],
    ...outline,
    [x1 + KEEP_MARGIN, y1 + KEEP_MARGIN * slope],
    [x1 + KEEP_MARGIN, ceiling],
  ];
}

function areaSurface(on: OnPiece, face: Polygon, lip?: Polygon, sink = 0): AreaSurface {
  const axis = longDirection(face);
  const [ax, ay] = axis;
  const depthOf = ([x, y]: Point) => ax * y - ay * x;
  const [back, front] = spanOf(face.map(depthOf));
  const tuck = lip && front > back ? LIP_TUCK : 0;
  const reach = (point: Point): Point => {
    const forward = (tuck * (depthOf(point) - back)) / (front - back);
    return [point[0] - ay * forward, point[1] + ax * forward];
  };
  return {
    ...on,
    kind: 'area',
    poly: tuck > 0 ? face.map(reach) : face,
    face,
    lip: lip ?? null,
    keep: lip ? lipKeep(lip) : null,
    sink: Math.max(0, sink),
    axis,
    along: spanOf(face.map(([x, y]) => ax * x + ay * y)),
    across: [back, front + tuck],
  };
}

export function surfacesOf(component: Component, slot: SlotId, z: number): Surface[] {
  const on: OnPiece = { slot, z, band: [z, z] };
  const line = (seg: Segment): LineSurface => ({ ...on, kind: 'line', seg });
  const { surfaceTops = [], surfaceLines = [], surfaceAreas = [], surfaces = [] } = component;
  return [
    ...surfaceTops.map(({ area, lip, sink }) => areaSurface(on, area, lip, sink)),
    ...surfaceLines.map(line),
    ...surfaceAreas.map((area) => areaSurface(on, area)),
    ...surfaces.map(([x, y, w, h]) =>
      h > 0 ? areaSurface(on, boxPolygon([x, y, w, h])) : line([x, y, x + w, y]),
    ),
  ];
}

function middleY(surface: Surface) {
  if (surface.kind === 'line') return (surface.seg[1] + surface.seg[3]) / 2;
  const [, top, , height] = polygonBounds(surface.poly);
  return top + height / 2;
}

/** Draws the items on lower shelves in front of those on higher ones. */
export const withBands = (surfaces: readonly Surface[]): Surface[] =>
  surfaces.map((surface) => {
    const shelves = surfaces
      .filter(({ slot }) => slot === surface.slot)
      .sort((a, b) => middleY(a) - middleY(b));
    const step = (TOP_Z_HI - TOP_Z_LO) / shelves.length;
    const from = surface.z + TOP_Z_LO + shelves.indexOf(surface) * step;
    return { ...surface, band: [from, from + step] };
  });
