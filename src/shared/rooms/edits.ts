import { clamp, roundTo } from '../numbers';
import { keepPattern, slotChoiceOf } from './clean';
import { isHexColor } from './colour';
import { DEFAULT_LIGHTING, type RoomLighting, storedLighting } from './lighting';
import type { Component, RoomManifest } from './manifest';
import type { RoomPresetId, SlotId } from './names';
import { PLAIN_PATTERN } from './patterns/definitions';
import { defaultSpot, snapPlacement } from './placement/defaultSpot';
import { placementOf, placementRegions } from './placement/regions';
import { SCALE_RANGE, type ScaleRange, scaleRangeAt } from './placement/scale';
import { settleItems, settlePlacement } from './placement/settle';
import { nextSurfaceSpot } from './placement/snap';
import { type Size, type SpriteOptions, spriteFit } from './placement/spots';
import { findComponent, findItem } from './resolve';
import {
  defaultRoomState,
  keepDesktop,
  type PlacedItem,
  type RoomState,
  type SlotChoice,
} from './state';

// Functions that edit a room. If the pack doesn't allow a change, they return the same object.

/** Returns the id of the piece in a slot; `null` if it is empty. */
export function slotChoice(manifest: RoomManifest, state: RoomState, slot: SlotId): string | null {
  const options = manifest.slots[slot]?.options;
  if (!options) return null;
  const id = state.slots[slot]?.id;
  return id === undefined ? (options[0] ?? null) : id;
}

export const slotComponent = (manifest: RoomManifest, state: RoomState, slot: SlotId) =>
  findComponent(manifest, slotChoice(manifest, state, slot));

const withSlot = (state: RoomState, slot: SlotId, choice: SlotChoice): RoomState => ({
  ...state,
  slots: { ...state.slots, [slot]: choice },
});

export const updateItem = (
  state: RoomState,
  index: number,
  change: Partial<PlacedItem>,
): RoomState => ({
  ...state,
  items: state.items.map((item, at) => (at === index ? { ...item, ...change } : item)),
});

/** Puts another piece into a slot. It keeps the previous colours where it supports them. */
export function setSlotComponent(
  manifest: RoomManifest,
  state: RoomState,
  slot: SlotId,
  id: string | null,
): RoomState {
  const definition = manifest.slots[slot];
  const isAllowed = id === null ? definition?.optional : definition?.options.includes(id);
  if (!isAllowed) return state;
  const choice = slotChoiceOf(manifest, findComponent(manifest, id), { ...state.slots[slot] });
  return settleItems(manifest, withSlot(state, slot, choice));
}

export function setSlotTint(
  manifest: RoomManifest,
  state: RoomState,
  slot: SlotId,
  colour: string,
): RoomState {
  const component = slotComponent(manifest, state, slot);
  if (!component || !isHexColor(colour)) return state;
  const { cycle: _, ...choice } = { ...state.slots[slot] };
  return withSlot(state, slot, { ...choice, id: component.id, tint: colour.toLowerCase() });
}

/** Returns the fields to store for a pattern; `undefined` if the piece doesn't support it. */
function storedPattern(manifest: RoomManifest, component: Component | undefined, pattern: string) {
  const kept = keepPattern(manifest, component, { pattern }).pattern;
  return component?.tintable && (kept || pattern === PLAIN_PATTERN) ? { pattern: kept } : undefined;
}

export function setSlotPattern(
  manifest: RoomManifest,
  state: RoomState,
  slot: SlotId,
  pattern: string,
): RoomState {
  const component = slotComponent(manifest, state, slot);
  const stored = storedPattern(manifest, component, pattern);
  if (!component || !stored) return state;
  return withSlot(state, slot, { ...state.slots[slot], id: component.id, ...stored });
}

/** Sets the second colour of a pattern. Without one, it is derived from the first. */
export function setSlotAccent(
  manifest: RoomManifest,
  state: RoomState,
  slot: SlotId,
  accent: string | null,
): RoomState {
  const component = slotComponent(manifest, state, slot);
  if (!component?.tintable || (accent !== null && !isHexColor(accent))) return state;
  const { accent: _, ...choice } = { ...state.slots[slot] };
  const stored = accent === null ? {} : { accent: accent.toLowerCase() };
  return withSlot(state, slot, { ...choice, id: component.id, ...stored });
}

/** Starts or stops a light's cycling through all colours. */
export function setSlotCycle(
  manifest: RoomManifest,
  state: RoomState,
  slot: SlotId,
  on: boolean,
): RoomState {
  const component = slotComponent(manifest, state, slot);
  if (!component?.tintable || !component.cycle) return state;
  const { cycle: _, ...choice } = { ...state.slots[slot] };
  return withSlot(state, slot, { ...choice, id: component.id, ...(on && { cycle: true }) });
}

/** Adds an item. `index` is its place in the list, or -1 if it wasn't added. */
export function addItem(
  manifest: RoomManifest,
  state: RoomState,
  id: string,
  options?: SpriteOptions,
): { state: RoomState; index: number } {
  const component = findItem(manifest, id);
  if (!component) return { state, index: -1 };
  const item = { id, ...defaultSpot(manifest, state, component, options) };
  return { state: { ...state, items: [...state.items, item] }, index: state.items.length };
}

export function moveItem(
  manifest: RoomManifest,
  state: RoomState,
  index: number,
  x: number,
  y: number,
  options?: Omit<SpriteOptions, 'scale'> & { prefer?: number },
): RoomState {
  const item = state.items[index];
  const component = findItem(manifest, item?.id);
  if (!item || !component) return state;
  const { scale } = item;
  const spot = snapPlacement(manifest, state, component, { x, y }, { ...options, scale });
  const isThere = spot.x === item.x && spot.y === item.y;
  return isThere ? state : updateItem(state, index, { x: spot.x, y: spot.y });
}

/** Moves an item by some pixels. At the edge of a shelf, it jumps to the next surface. */
export function nudgeItem(
  manifest: RoomManifest,
  state: RoomState,
  index: number,
  [dx, dy]: readonly [dx: number, dy: number],
  natural: Size | null = null,
): RoomState {
  const item = state.items[index];
  const component = findItem(manifest, item?.id);
  if (!item || !component) return state;
  const moved = moveItem(manifest, state, index, item.x + dx, item.y + dy, { natural });
  const isMoved = Math.sign((moved.items[index]?.y ?? item.y) - item.y) === Math.sign(dy);
  if (dy === 0 || isMoved || placementOf(component) !== 'surface') return moved;
  const regions = placementRegions(manifest, state);
  const fit = spriteFit(regions, component, item.scale ?? 1, natural);
  const next = nextSurfaceSpot(regions, component, item, dy, fit);
  return next ? updateItem(state, index, next) : state;
}

export function setItemTint(
  manifest: RoomManifest,
  state: RoomState,
  index: number,
  colour: string,
): RoomState {
  const component = findItem(manifest, state.items[index]?.id);
  if (!component?.tintable || !isHexColor(colour)) return state;
  return updateItem(state, index, { tint: colour.toLowerCase() });
}

export function setItemPattern(
  manifest: RoomManifest,
  state: RoomState,
  index: number,
  pattern: string,
): RoomState {
  const component = findItem(manifest, state.items[index]?.id);
  const stored = storedPattern(manifest, component, pattern);
  return stored ? updateItem(state, index, stored) : state;
}

export function setItemAccent(
  manifest: RoomManifest,
  state: RoomState,
  index: number,
  accent: string | null,
): RoomState {
  const component = findItem(manifest, state.items[index]?.id);
  if (!component?.tintable || (accent !== null && !isHexColor(accent))) return state;
  return updateItem(state, index, { accent: accent?.toLowerCase() });
}

export const flipItem = (state: RoomState, index: number): RoomState =>
  state.items[index]
    ? updateItem(state, index, { flip: state.items[index].flip ? undefined : true })
    : state;

export const ITEM_SCALE_STEP = 0.1;

/** Returns how small and large an item may be at its place. */
export function itemScaleRange(
  manifest: RoomManifest,
  state: RoomState,
  index: number,
  natural: Size | null = null,
): ScaleRange {
  const item = state.items[index];
  const component = findItem(manifest, item?.id);
  return item && component
    ? scaleRangeAt(placementRegions(manifest, state), component, item, natural)
    : SCALE_RANGE.floor;
}

export const clampScale = (scale: number, [min, max] = SCALE_RANGE.floor) =>
  Number.isFinite(scale) ? clamp(roundTo(scale, 2), min, max) : 1;

/** Resizes an item. If it no longer fits, it moves to the nearest place where it does. */
export function scaleItem(
  manifest: RoomManifest,
  state: RoomState,
  index: number,
  scale: number,
  natural: Size | null = null,
): RoomState {
  const component = findItem(manifest, state.items[index]?.id);
  if (!component) return state;
  const size = clampScale(scale, itemScaleRange(manifest, state, index, natural));
  const scaled = updateItem(state, index, { scale: size === 1 ? undefined : size });
  const regions = placementRegions(manifest, scaled);
  const item = scaled.items[index] as PlacedItem;
  return updateItem(scaled, index, settlePlacement(regions, component, item, natural));
}

export const removeItem = (state: RoomState, index: number): RoomState =>
  state.items[index] ? { ...state, items: state.items.filter((_, at) => at !== index) } : state;

export const setRoomTime = (state: RoomState, time: RoomState['time']): RoomState =>
  state.time === time ? state : { ...state, time };

/**
 * Changes the kind of room and its furniture. Keeps the time of day, the companion and the widgets.
 */
export const switchPreset = (state: RoomState, preset: RoomPresetId): RoomState =>
  state.preset === preset
    ? state
    : keepDesktop(state, { ...defaultRoomState(preset), time: state.time, avatar: state.avatar });

export const setRoomAvatar = (state: RoomState, avatar: RoomState['avatar']): RoomState => ({
  ...state,
  avatar,
});

export function setLighting(state: RoomState, change: Partial<RoomLighting>): RoomState {
  const { lighting: before, ...rest } = state;
  const lighting = storedLighting({ ...DEFAULT_LIGHTING, ...before, ...change });
  return lighting ? { ...rest, lighting } : rest;
}
