import { clamp, lengthOf } from '../numbers';
import type { Box, Point, Polygon, Segment } from './manifest';

/** The distance at which a point counts as being on an outline. */
const ON_EDGE = 0.05;

export const boxPolygon = ([x, y, w, h]: Box): Polygon => [
  [x, y],
  [x + w, y],
  [x + w, y + h],
  [x, y + h],
];

export function polygonBounds(polygon: Polygon): Box {
  const xs = polygon.map(([x]) => x);
  const ys = polygon.map(([, y]) => y);
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  return [left, top, Math.max(...xs) - left, Math.max(...ys) - top];
}

const edgesOf = new WeakMap<Polygon, Segment[]>();

/** Returns the edges of a polygon, including the closing one. */
export function edges(polygon: Polygon): Segment[] {
  const known = edgesOf.get(polygon);
  if (known) return known;
  const segments = polygon.map(([x, y], index): Segment => {
    const [nextX, nextY] = polygon[(index + 1) % polygon.length] as Point;
    return [x, y, nextX, nextY];
  });
  edgesOf.set(polygon, segments);
  return segments;
}

export function pointInPolygon(polygon: Polygon, x: number, y: number) {
  let inside = false;
  let [x1, y1] = polygon.at(-1) ?? [0, 0];
  for (const [x2, y2] of polygon) {
    const crosses = y1 > y !== y2 > y && x < x1 + ((y - y1) / (y2 - y1)) * (x2 - x1);
    if (crosses) inside = !inside;
    x1 = x2;
    y1 = y2;
  }
  return inside;
}

/**
 * Returns the nearest point of a segment. `t` is its position on the segment from 0 to 1, `d` the
 * distance.
 */
export function nearestOnSegment([x1, y1, x2, y2]: Segment, x: number, y: number) {
  const dx = x2 - x1;
  const dy = y2 - y1;
  const square = dx * dx + dy * dy;
  const t = square > 0 ? clamp(((x - x1) * dx + (y - y1) * dy) / square, 0, 1) : 0;
  const nearX = x1 + t * dx;
  const nearY = y1 + t * dy;
  return { x: nearX, y: nearY, t, d: lengthOf(x - nearX, y - nearY) };
}

/** Returns the height of a segment at x. Outside, it is that of the nearer end. */
export function lineYAt([x1, y1, x2, y2]: Segment, x: number) {
  if (x1 === x2) return Math.min(y1, y2);
  const at = clamp(x, Math.min(x1, x2), Math.max(x1, x2));
  return y1 + ((at - x1) / (x2 - x1)) * (y2 - y1);
}

const onPolygonEdge = (polygon: Polygon, x: number, y: number, tolerance = ON_EDGE) =>
  edges(polygon).some((edge) => nearestOnSegment(edge, x, y).d <= tolerance);

/** Whether an area or its outline contains a point. */
export const inArea = (polygon: Polygon, x: number, y: number) =>
  pointInPolygon(polygon, x, y) || onPolygonEdge(polygon, x, y);
export const inAnyArea = (polygons: readonly Polygon[], x: number, y: number) =>
  polygons.some((polygon) => inArea(polygon, x, y));

/** Whether a blocked area contains a point. Its outline is free. */
const inBlock = (polygon: Polygon, x: number, y: number) =>
  pointInPolygon(polygon, x, y) && !onPolygonEdge(polygon, x, y);
export const inAnyBlock = (polygons: readonly Polygon[], x: number, y: number) =>
  polygons.some((polygon) => inBlock(polygon, x, y));

export function nearestIn(polygon: Polygon, x: number, y: number): { x: number; y: number } {
  if (inArea(polygon, x, y)) return { x, y };
  const nearest = edges(polygon)
    .map((edge) => nearestOnSegment(edge, x, y))
    .reduce((best, point) => (point.d < best.d ? point : best));
  return { x: nearest.x, y: nearest.y };
}

/** Returns the lower outline from left to right, in steps small enough for a curve. */
export function edgeOf(polygon: Polygon): Point[] {
  const [left, , width] = polygonBounds(polygon);
  if (!(width > 0)) return [];
  const steps = Array.from({ length: Math.ceil(width / 8) }, (_, step) => left + step * 8);
  const columns = new Set([...polygon.map(([x]) => x), ...steps, left + width]);
  const inset = Math.min(0.01, width / 4);
  return [...columns]
    .sort((a, b) => a - b)
    .flatMap((x): Point[] => {
      const inside = clamp(x, left + inset, left + width - inset);
      const hits = edges(polygon)
        .filter(
          ([x1, , x2]) => x1 !== x2 && Math.min(x1, x2) <= inside && inside <= Math.max(x1, x2),
        )
        .map((edge) => lineYAt(edge, inside));
      return hits.length > 0 ? [[x, Math.max(...hits)]] : [];
    });
}
