/*
 * Moves placed items whose spot is no longer valid, for example after a slot got other furniture.
 * Each item is first snapped to a valid place nearby, and those that moved then go through
 * `freeSpot` one after another. If nothing has to move, the same objects are returned, so callers
 * can detect a change by identity.
 */
import type { Component, RoomManifest } from '../manifest';
import { findItem } from '../resolve';
import type { PlacedItem, RoomState } from '../state';
import { freeSpot } from './freeSpot';
import { type PlacementRegions, placementOf, placementRegions } from './regions';
import { snapSpot } from './snap';
import { type Size, spotValid, spriteFit } from './spots';

/** Returns the item, moved if its place is no longer valid. */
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

/** Moves items whose furniture is gone. None of them hides another. */
export function settleItems(manifest: RoomManifest, state: RoomState): RoomState {
  if (state.items.length === 0) return state;
  const regions = placementRegions(manifest, state);
  // The key is the item object, not its id, because several items can share an id.
  const moved = new Map<PlacedItem, { component: Component; to: PlacedItem }>();
  for (const item of state.items) {
    const component = findItem(manifest, item.id);
    const to = component && settlePlacement(regions, component, item, null);
    if (component && to && to !== item) moved.set(item, { component, to });
  }
  if (moved.size === 0) return state;
  const placed = state.items.filter((item) => !moved.has(item));
  const items = state.items.map((item) => {
    const move = moved.get(item);
    if (!move) return item;
    const { component, to } = move;
    const { scale } = item;
    const room = { ...state, items: placed };
    const { x, y } = freeSpot(manifest, room, component, to, { scale, isNamed: true });
    // Add the item before the next one is handled, or two moved items could get the same spot.
    placed.push({ ...item, x, y });
    return { ...item, x, y };
  });
  return { ...state, items };
}
