import type { Component, Polygon, RoomManifest } from '../manifest';
import { polygonBounds } from '../polygon';
import type { RoomState } from '../state';
import { freeSpot } from './freeSpot';
import type { Spot } from './nearest';
import { type PlacementRegions, placementOf, placementRegions } from './regions';
import { snapSpot } from './snap';
import { type SpriteOptions, spriteFit } from './spots';

/** How far from the last item another one of its kind is placed. */
const COPY_NUDGE = 48;

export function snapPlacement(
  manifest: RoomManifest,
  state: RoomState,
  component: Component,
  { x, y }: Spot,
  { scale = 1, natural = null, prefer }: SpriteOptions & { prefer?: number } = {},
) {
  const regions = placementRegions(manifest, state);
  const fit = spriteFit(regions, component, scale, natural);
  return snapSpot(regions, component, x, y, { fit, prefer });
}

function largest(areas: readonly Polygon[]) {
  const sizeOf = ([, , w, h]: readonly number[]) => (w ?? 0) * (h ?? 0);
  return areas.map(polygonBounds).reduce((best, box) => (sizeOf(box) > sizeOf(best) ? box : best));
}

function middleSpot(regions: PlacementRegions, component: Component): Spot {
  const placement = placementOf(component);
  const surface = placement === 'surface' ? regions.surfaces[0] : undefined;
  if (surface?.kind === 'line') {
    const [x1, y1, x2, y2] = surface.seg;
    return { x: (x1 + x2) / 2, y: (y1 + y2) / 2 };
  }
  const isWall = placement === 'wall';
  const areas = isWall ? regions.wall : regions.floor;
  const [x, y, w, h] = largest(surface ? [surface.poly] : areas);
  return { x: x + w / 2, y: y + h * (surface || isWall ? 0.5 : 0.6) };
}

export function defaultSpot(
  manifest: RoomManifest,
  state: RoomState,
  component: Component,
  options?: SpriteOptions,
): Spot {
  const { id, box } = component;
  const start = box
    ? { x: box[0] + box[2] / 2, y: box[1] + box[3] }
    : middleSpot(placementRegions(manifest, state), component);
  const copies = state.items.filter((item) => item.id === id).length;
  const wanted = { x: start.x - COPY_NUDGE * copies, y: start.y };
  return freeSpot(manifest, state, component, wanted, { ...options, isNamed: true });
}
