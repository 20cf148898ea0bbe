import { frameFor } from '#shared/rooms/drawing/plan';
import { moveItem } from '#shared/rooms/edits';
import type { Component } from '#shared/rooms/manifest';
import { placementRegions } from '#shared/rooms/placement/regions';
import { snapSpot } from '#shared/rooms/placement/snap';
import { type Size, spriteFit } from '#shared/rooms/placement/spots';
import { findItem } from '#shared/rooms/resolve';
import type { RoomState } from '#shared/rooms/state';
import { resolveRoomTime } from '#shared/rooms/time';
import { edit, openPanel, roomOf, selectItem, useEditorStore } from '../editorStore';
import { lacksItem, useStageStore } from './stageStore';

const { getState: get, setState: set } = useEditorStore;

/** Returns the size of an item's picture; `null` until it is loaded, or if its pack sets a size. */
export function naturalSize(component: Component, state: RoomState): Size | null {
  if (component.box) return null;
  const { src } = frameFor(component, resolveRoomTime(state));
  return useStageStore.getState().outlines.get(src)?.natural ?? null;
}

export function pressItem(index: number): void {
  const item = get().history?.present.items[index];
  if (!item) return;
  selectItem(index);
  openPanel('items');
  set({ carried: { index, x: item.x, y: item.y, surface: -1, phase: 'pressed' } });
}

/** Returns the dragged item, with all that decides where it can stand. */
function carriedItem() {
  const { carried } = get();
  const room = roomOf(get());
  const item = carried && room?.state.items[carried.index];
  const component = room && findItem(room.manifest, item?.id);
  if (!item || !component) return null;
  return { ...room, carried, item, component, natural: naturalSize(component, room.state) };
}

/** Moves the dragged item to the allowed place nearest to a point of the room. */
export function carryItem(x: number, y: number): void {
  const held = carriedItem();
  if (!held) return;
  const { manifest, state, carried, item, component, natural } = held;
  const regions = placementRegions(manifest, state);
  const fit = spriteFit(regions, component, item.scale ?? 1, natural);
  const spot = snapSpot(regions, component, x, y, { fit, prefer: carried.surface });
  set({ carried: { ...carried, ...spot, phase: 'lifted' } });
}

/** Drops the item. Returns its component if it was moved. */
export function dropItem(): Component | null {
  const held = carriedItem();
  if (held?.carried.phase !== 'lifted') {
    set({ carried: null });
    return null;
  }
  const { manifest, carried, component, natural } = held;
  const { index, x, y, surface } = carried;
  // Until the room is drawn with the item again, keep showing it above.
  const isHeld = lacksItem(useStageStore.getState());
  set({ carried: isHeld ? { ...carried, phase: 'dropped' } : null });
  edit((state) => moveItem(manifest, state, index, x, y, { natural, prefer: surface }));
  return component;
}

/** Notes the version of the room that is now on the screen. */
export function noteShown(shown: RoomState): void {
  useStageStore.setState({ shown });
  const isBack = get().carried?.phase === 'dropped' && !lacksItem(useStageStore.getState());
  if (isBack) set({ carried: null });
}
