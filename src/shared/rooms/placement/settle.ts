import type { Component, RoomManifest } from '../manifest';
import { findItem } from '../resolve';
import type { PlacedItem, RoomState } from '../state';
import { type PlacementRegions, placementOf, placementRegions } from './regions';
import { snapSpot } from './snap';
import { type Size, spotValid, spriteFit } from './spots';

/** The item, moved if it can't stand where it is. */
export function settlePlacement(
  regions: PlacementRegions,
  component: Component,
  item: PlacedItem,
  natural: Size | null,
): PlacedItem {
  const fit = spriteFit(regions, component, item.scale ?? 1, natural);
  if (spotValid(regions, placementOf(component), item.x, item.y, fit)) return item;
  const { x, y } = snapSpot(regions, component, item.x, item.y, { fit });
  return x === item.x && y === item.y ? item : { ...item, x, y };
}

/** Finds a new place for what stood on furniture that is gone. */
export function settleItems(manifest: RoomManifest, state: RoomState): RoomState {
  if (state.items.length === 0) return state;
  const regions = placementRegions(manifest, state);
  const items = state.items.map((item) => {
    const component = findItem(manifest, item.id);
    return component ? settlePlacement(regions, component, item, null) : item;
  });
  return items.some((item, index) => item !== state.items[index]) ? { ...state, items } : state;
}
