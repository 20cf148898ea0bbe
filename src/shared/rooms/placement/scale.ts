import type { Component } from '../manifest';
import type { Placement } from '../names';
import type { PlacedItem } from '../state';
import { contactY, surfaceAt } from './depth';
import { type PlacementRegions, placementOf } from './regions';
import type { Size } from './spots';

export type ScaleRange = readonly [min: number, max: number];

/** How small and large the editor lets an item be. */
export const SCALE_RANGE: Record<Placement, ScaleRange> = {
  floor: [0.6, 1.5],
  wall: [0.6, 1.5],
  surface: [0.6, 1.25],
};

/** Returns the range for an item at its place. On a low shelf, it can grow less. */
export function scaleRangeAt(
  regions: PlacementRegions,
  component: Component,
  item: PlacedItem,
  natural: Size | null,
): ScaleRange {
  const placement = placementOf(component);
  const [min, max] = SCALE_RANGE[placement];
  const width = component.box?.[2] ?? natural?.[0];
  if (placement !== 'surface' || !width) return [min, max];
  const contact = contactY(regions, component, item);
  const surface = regions.surfaces[surfaceAt(regions, item.x, contact)];
  if (!surface) return [min, max];
  const room =
    surface.kind === 'line'
      ? Math.abs(surface.seg[2] - surface.seg[0])
      : surface.along[1] - surface.along[0];
  const fitting = Math.floor(((room * 0.9) / width) * 100) / 100;
  return [min, Math.max(min, Math.min(max, fitting))];
}
