import { clamp } from '../../numbers';
import type { Component } from '../manifest';
import type { Placement } from '../names';
import { inArea, nearestOnSegment } from '../polygon';
import type { PlacedItem } from '../state';
import { type PlacementRegions, placementOf } from './regions';
import type { Surface } from './surfaces';

const DEPTH_MIN = 0.3;
const DEPTH_MAX = 1.3;
/** The distance at which a point counts as being on a line. */
export const ON_LINE = 1.5;

/** The default drawing order of items. */
const ITEM_Z: Record<Placement, number> = { wall: 15, surface: 60, floor: 70 };

/** Returns the size factor of a floor item at this height. Other items keep their size. */
export function depthScale(regions: PlacementRegions, component: Component, y: number) {
  if (!regions.perspective || placementOf(component) !== 'floor') return 1;
  const { box } = component;
  const span = (box ? box[1] + box[3] : regions.floorFront) - regions.horizon;
  return span <= 1 ? 1 : clamp((y - regions.horizon) / span, DEPTH_MIN, DEPTH_MAX);
}

/** Returns the height at which an item touches its surface. */
export function contactY(regions: PlacementRegions, component: Component, item: PlacedItem) {
  const { foot = 0 } = component;
  return item.y - foot * (item.scale ?? 1) * depthScale(regions, component, item.y);
}

/** Returns the index of the surface under a point, or -1. Lines come before areas. */
export function surfaceAt({ surfaces }: PlacementRegions, x: number, y: number) {
  let found = -1;
  let reach = ON_LINE;
  surfaces.forEach((surface, index) => {
    if (surface.kind === 'line') {
      const { d } = nearestOnSegment(surface.seg, x, y);
      if (d > reach) return;
      found = index;
      reach = d;
    } else if (found < 0 && inArea(surface.poly, x, y)) {
      found = index;
    }
  });
  return found;
}

/** Returns 0 at the back of a surface and 1 at its front. */
function depthOnSurface(surface: Surface, x: number, y: number) {
  if (surface.kind === 'line') return 0;
  const { axis, across } = surface;
  const [back, front] = across;
  return front > back ? clamp((axis[0] * y - axis[1] * x - back) / (front - back), 0, 1) : 0;
}

/** Stays below the end of the band, where the lip is drawn. */
function surfaceItemZ(surface: Surface, x: number, y: number) {
  const [lo, hi] = surface.band;
  return lo + (hi - lo) * 0.9 * depthOnSurface(surface, x, y);
}

/** Returns the drawing order of an item. */
export function placedItemZ(regions: PlacementRegions, component: Component, item: PlacedItem) {
  if (Number.isFinite(item.z)) return item.z as number;
  const placement = placementOf(component);
  const order = component.z ?? ITEM_Z[placement];
  if (placement === 'floor' && regions.perspective) {
    return order + Math.min(0.99, Math.max(0, item.y) / (1.2 * regions.canvas[1]));
  }
  if (placement === 'surface') {
    const contact = contactY(regions, component, item);
    const surface = regions.surfaces[surfaceAt(regions, item.x, contact)];
    if (surface) return surfaceItemZ(surface, item.x, contact);
  }
  return order;
}
