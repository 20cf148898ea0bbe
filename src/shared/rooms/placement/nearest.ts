/*
 * Finds the point closest to a wanted one that passes the caller's validity check. Candidates
 * where an item touches an outline are tried first, and only if none is valid does a search over
 * growing square rings begin, whose result is then refined in small steps. Rounding to whole
 * pixels is a separate step for the caller, because it needs the check again. Nothing is kept
 * between calls.
 */
import { roundTo } from '../../numbers';
import type { Box, Polygon } from '../manifest';
import { edges, nearestOnSegment } from '../polygon';

export interface Spot {
  x: number;
  y: number;
}
export type IsValid = (x: number, y: number) => boolean;

const RING = 24;

const squareTo = (from: Spot, to: Spot) => (to.x - from.x) ** 2 + (to.y - from.y) ** 2;

/** Returns the points near the wanted one where the item just touches an outline. */
export function edgeCandidates(
  polygons: readonly Polygon[],
  wanted: Spot,
  samplesAt: (y: number) => (readonly [dx: number, dy: number])[],
): Spot[] {
  // The count comes from the wanted height, but later passes may ask for samples at other heights,
  // so a missing one falls back to no offset.
  const count = samplesAt(wanted.y).length;
  return polygons.flatMap(edges).flatMap((edge) => {
    const [x1, y1, x2, y2] = edge;
    // Two equal corners give a length of 0. Dividing by 1 instead keeps the normal at 0, 0 rather
    // than NaN.
    const length = Math.hypot(x2 - x1, y2 - y1) || 1;
    const normal = { x: (y1 - y2) / length, y: (x2 - x1) / length };
    return Array.from({ length: count }, (_, index) => {
      let spot = wanted;
      // Repeat this, since the item's size may depend on its place.
      for (let pass = 0; pass < 4; pass++) {
        const [dx, dy] = samplesAt(spot.y)[index] ?? [0, 0];
        const touched = nearestOnSegment(edge, wanted.x + dx, wanted.y + dy);
        // The sample has to touch the edge, not the item's own position, so its offset is added
        // before the search and taken off again here.
        const next = { x: touched.x - dx, y: touched.y - dy };
        const moved = Math.abs(next.x - spot.x) + Math.abs(next.y - spot.y);
        spot = next;
        if (pass > 0 && moved < 0.05) break;
      }
      return [
        spot,
        { x: spot.x + normal.x, y: spot.y + normal.y },
        { x: spot.x - normal.x, y: spot.y - normal.y },
      ];
    }).flat();
  });
}

function nearestOf(spots: readonly Spot[], wanted: Spot, isValid: IsValid, before?: Spot) {
  let best = before;
  for (const spot of spots) {
    // The cheap distance test comes first, so `isValid` runs only for spots that would win.
    // `before` is taken as valid without a check.
    const isNearer = !best || squareTo(wanted, spot) < squareTo(wanted, best);
    if (isNearer && isValid(spot.x, spot.y)) best = spot;
  }
  return best;
}

/** Returns the points of a ring that are within the bounds. */
function ringWithin({ x, y }: Spot, r: number, [left, top, width, height]: Box): Spot[] {
  const spots: Spot[] = [];
  const add = (atX: number, atY: number) => {
    const isWithin = atX >= left && atX <= left + width && atY >= top && atY <= top + height;
    if (isWithin) spots.push({ x: atX, y: atY });
  };
  for (let i = -r; i <= r; i += RING) {
    add(x + i, y - r);
    add(x + i, y + r);
    add(x - r, y + i);
    add(x + r, y + i);
  }
  return spots;
}

function ringSearch(wanted: Spot, bounds: Box, isValid: IsValid) {
  const [left, top, width, height] = bounds;
  const centre = { x: left + width / 2, y: top + height / 2 };
  const last = Math.max(width, height) + Math.sqrt(squareTo(wanted, centre));
  let best: Spot | undefined;
  for (let r = RING; r <= last; r += RING) {
    // No point of a ring is nearer than r. With a best spot 34 away, ring 48 is still searched,
    // but at 72 the loop ends, since 48 > 34.
    if (best && r - RING > Math.sqrt(squareTo(wanted, best))) break;
    best = nearestOf(ringWithin(wanted, r, bounds), wanted, isValid, best);
  }
  return best;
}

function refine(found: Spot, wanted: Spot, isValid: IsValid) {
  let spot = found;
  // The steps start at half the ring spacing and halve each time. A move counts only if it is
  // valid and nearer.
  for (const step of [12, 6, 3, 1.5]) {
    for (const [dx, dy] of [
      [step, 0],
      [-step, 0],
      [0, step],
      [0, -step],
    ] as const) {
      spot = nearestOf([{ x: spot.x + dx, y: spot.y + dy }], wanted, isValid, spot) ?? spot;
    }
  }
  return spot;
}

/** Returns the nearest valid candidate, or else the nearest valid place within the bounds. */
export function nearestSpot(
  isValid: IsValid,
  wanted: Spot,
  candidates: readonly Spot[],
  bounds: Box,
): Spot | undefined {
  const touching = nearestOf(candidates, wanted, isValid);
  if (touching) return touching;
  const found = ringSearch(wanted, bounds, isValid);
  return found && refine(found, wanted, isValid);
}

/** Returns the place in whole pixels if a valid one is next to it. */
export function tidy(isValid: IsValid, { x, y }: Spot): Spot {
  const [wholeX, wholeY] = [Math.round(x), Math.round(y)];
  const beside = [
    [0, 0],
    [0, -1],
    [0, 1],
    [-1, 0],
    [1, 0],
  ] as const;
  const step = beside.find(([dx, dy]) => isValid(wholeX + dx, wholeY + dy));
  return step
    ? { x: wholeX + step[0], y: wholeY + step[1] }
    : { x: roundTo(x, 1), y: roundTo(y, 1) };
}
