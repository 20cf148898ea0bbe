/*
 * Turns a wanted position into a nearby place where an item may stand. `snapSpot` limits the
 * position and sends surface items to the surfaces, if there are any, and the others to a search
 * of the floor or wall. An item touches a surface at its foot, above its own y, so the foot is
 * subtracted before surfaces are compared and added again to the result. Stepping to another
 * surface reuses the same path with one surface at a time.
 */
import { clamp, roundTo } from '../../numbers';
import type { Box, Component } from '../manifest';
import type { Placement } from '../names';
import { lineYAt, nearestIn, polygonBounds } from '../polygon';
import { ON_LINE } from './depth';
import { edgeCandidates, type IsValid, nearestSpot, type Spot, tidy } from './nearest';
import { type PlacementRegions, placementOf } from './regions';
import {
  fitsSurface,
  groundOf,
  type Margins,
  marginsFor,
  NO_MARGINS,
  type SpriteFit,
  spotValid,
  topSamples,
} from './spots';
import type { Surface } from './surfaces';

/** The distance at which a surface attracts an item. */
const SURFACE_CAPTURE = 48;
/** How much farther than another surface the previous one may be and still be chosen. */
const KEEP_SURFACE = 14;
/** Makes surfaces below the item seem nearer, because things fall down. */
const DOWN_BIAS = 0.8;

export interface SnappedSpot extends Spot {
  /** The index of the surface, or -1. */
  surface: number;
}

function boundsOf({ canvas }: PlacementRegions, boxes: readonly Box[]): Box {
  // Without areas, `Math.min` would return Infinity, so the whole canvas is used.
  if (boxes.length === 0) return [0, 0, ...canvas];
  const left = Math.min(...boxes.map(([x]) => x));
  const top = Math.min(...boxes.map(([, y]) => y));
  const right = Math.max(...boxes.map(([x, , w]) => x + w));
  const bottom = Math.max(...boxes.map(([, y, , h]) => y + h));
  return [left, top, right - left, bottom - top];
}

function snapArea(
  regions: PlacementRegions,
  placement: Placement,
  wanted: Spot,
  sizeAt: SpriteFit | null,
): Spot {
  const isValid: IsValid = (x, y) => spotValid(regions, placement, x, y, sizeAt);
  if (isValid(wanted.x, wanted.y)) return tidy(isValid, wanted);
  const { areas, blocks, samples } = groundOf(regions, placement);
  const bounds = boundsOf(regions, areas.map(polygonBounds));
  // The outlines of blocks count too, so an item can come to rest right against furniture. The
  // samples are a function of y because the item's size can change with its height.
  const candidates = edgeCandidates([...areas, ...blocks], wanted, (y) =>
    samples(sizeAt?.(y) ?? null),
  );
  const spot = nearestSpot(isValid, wanted, candidates, bounds);
  if (spot) return tidy(isValid, spot);
  // If the item fits nowhere at its size, try again with only its position. The size is then null,
  // so this happens at most once.
  if (sizeAt) return snapArea(regions, placement, wanted, null);
  const [left, top, width, height] = bounds;
  // Last resort: this point is inside the bounding box, but it may still be in a block or outside
  // the areas.
  return {
    x: Math.round(clamp(wanted.x, left, left + width)),
    y: Math.round(clamp(wanted.y, top, top + height)),
  };
}

/** Returns the point on a surface that is nearest to the wanted one. */
function onSurface(surface: Surface, wanted: Spot, margins: Margins): Spot {
  if (surface.kind === 'line') {
    const [x1, , x2] = surface.seg;
    const [lo, hi] = [Math.min(x1, x2), Math.max(x1, x2)];
    // At most half the line, or the limits would cross. On a line from 100 to 160, an inset of 45
    // becomes 30, and the item lands in the middle at 130.
    const inset = Math.min(margins.inset, (hi - lo) / 2);
    const x = clamp(wanted.x, lo + inset, hi - inset);
    return { x, y: lineYAt(surface.seg, x) };
  }
  const samples = topSamples(surface, margins);
  let { x, y } = wanted;
  // Pulling one sample inside moves the whole item and can push another sample out, so go round
  // until hardly anything moves.
  for (let pass = 0; pass < 24; pass++) {
    let moved = 0;
    for (const [dx, dy] of samples) {
      const inside = nearestIn(surface.poly, x + dx, y + dy);
      const [byX, byY] = [inside.x - x - dx, inside.y - y - dy];
      x += byX;
      y += byY;
      moved += Math.abs(byX) + Math.abs(byY);
    }
    if (moved < 0.000001) break;
  }
  // If the margins can't be kept, settle for the nearest point of the surface without them.
  return fitsSurface(surface, x, y, margins)
    ? { x, y }
    : nearestIn(surface.poly, wanted.x, wanted.y);
}

interface Pick {
  d: number;
  biased: number;
}

function pickOf(surface: Surface, wanted: Spot, margins: Margins): Pick {
  if (fitsSurface(surface, wanted.x, wanted.y, margins)) return { d: 0, biased: 0 };
  const nearest =
    surface.kind === 'line'
      ? onSurface(surface, wanted, margins)
      : nearestIn(surface.poly, wanted.x, wanted.y);
  // A point can lie on the surface while its margins don't fit. The minimum of 0.02 keeps such a
  // pick from counting as a full fit, which `chooseSurface` recognises by d < 0.01.
  const d = Math.max(0.02, Math.hypot(nearest.x - wanted.x, nearest.y - wanted.y));
  // A surface 50 below counts as 40, so it beats one that is 45 above.
  return { d, biased: nearest.y > wanted.y ? d * DOWN_BIAS : d };
}

function chooseSurface(picks: readonly Pick[], prefer: number) {
  // With -1, this is undefined, and no surface gets an advantage.
  const preferred = picks[prefer];
  const under = picks.findIndex(({ d }) => d < 0.01);
  if (under >= 0) return preferred && preferred.d < 0.01 ? prefer : under;
  // Within reach, the previous surface wins even if another is nearer, so a dragged item doesn't
  // jump back and forth.
  if (preferred && preferred.d <= SURFACE_CAPTURE) return prefer;
  const captured = picks.filter(({ d }) => d <= SURFACE_CAPTURE);
  const pool = captured.length > 0 ? captured : picks;
  const best = pool.reduce((least, pick) => (pick.biased < least.biased ? pick : least));
  // This matters only if no surface is within reach. If the best has 60, the previous one is kept
  // up to 74.
  const isClose = preferred && preferred.biased <= best.biased + KEEP_SURFACE;
  return captured.length === 0 && isClose ? prefer : picks.indexOf(best);
}

function snapToSurface(
  { surfaces }: PlacementRegions,
  wanted: Spot,
  sizeAt: SpriteFit | null,
  prefer: number,
): SnappedSpot {
  const size = sizeAt?.(wanted.y) ?? null;
  const margins = marginsFor(size);
  const foot = size?.foot ?? 0;
  const contact = { x: wanted.x, y: wanted.y - foot };
  const index = chooseSurface(
    surfaces.map((surface) => pickOf(surface, contact, margins)),
    prefer,
  );
  // There must be at least one surface. `snapSpot` checks this before the call.
  const surface = surfaces[index] as Surface;
  const rest = onSurface(surface, contact, margins);
  if (surface.kind === 'line') {
    // Round x first and then take y from the line, so that the foot stays on a sloping line.
    const x = Math.round(rest.x);
    return { x, y: roundTo(lineYAt(surface.seg, x) + foot, 1), surface: index };
  }
  // If the margins don't fit here, check only the contact point. Otherwise no whole pixel could
  // pass in `tidy`.
  const held = fitsSurface(surface, rest.x, rest.y, margins) ? margins : NO_MARGINS;
  const isValid: IsValid = (x, y) => fitsSurface(surface, x, y - foot, held);
  return { ...tidy(isValid, { x: rest.x, y: rest.y + foot }), surface: index };
}

interface SnapOptions {
  fit?: SpriteFit | null;
  /** The surface that the item was on before. */
  prefer?: number;
}

/** Returns the nearest valid place for an item. */
export function snapSpot(
  regions: PlacementRegions,
  component: Component,
  x: number,
  y: number,
  { fit: sizeAt = null, prefer = -1 }: SnapOptions = {},
): SnappedSpot {
  const [w, h] = regions.canvas;
  // Limit the distance, or the search would take forever.
  const wanted = { x: clamp(x, -w, 2 * w), y: clamp(y, -h, 2 * h) };
  const placement = placementOf(component);
  if (placement === 'surface') {
    if (regions.surfaces.length > 0) return snapToSurface(regions, wanted, sizeAt, prefer);
    // If the pack has labels but no surface is shown, surface items go on to `snapArea` and are
    // placed on the floor.
    if (!regions.labelled) {
      return { x: Math.round(wanted.x), y: Math.round(wanted.y), surface: -1 };
    }
  }
  return { ...snapArea(regions, placement, wanted, sizeAt), surface: -1 };
}

/**
 * Returns the nearest place above or below an item on another surface. `undefined` if there is
 * none.
 */
export function nextSurfaceSpot(
  regions: PlacementRegions,
  component: Component,
  { x, y }: Spot,
  dy: number,
  fit: SpriteFit | null,
): Spot | undefined {
  const distance = (spot: Spot) => Math.hypot(spot.x - x, spot.y - y);
  // Each surface is tried alone, so the nearest one can't hide the others. The filter drops places
  // in the wrong direction and those at nearly the same height, such as the item's current one.
  const [next] = regions.surfaces
    .map((surface) => snapSpot({ ...regions, surfaces: [surface] }, component, x, y, { fit }))
    .filter((spot) => (spot.y - y) * Math.sign(dy) > ON_LINE)
    .sort((a, b) => distance(a) - distance(b));
  // The index is left out, because it refers to the list of one surface and would be wrong for the
  // room.
  return next && { x: next.x, y: next.y };
}
