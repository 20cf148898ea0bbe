import { isRecord } from '../json';
import { isNumber } from '../numbers';
import { isHexColor } from './colour';
import { storedLighting } from './lighting';
import type { Component, RoomManifest } from './manifest';
import { isOneOf, ROOM_SETUP_STEPS, ROOM_TIMES } from './names';
import { PLAIN_PATTERN } from './patterns/definitions';
import { settleItems } from './placement/settle';
import { findComponent, findItem, resolvePattern, slotEntries } from './resolve';
import { defaultRoomState, type PlacedItem, type RoomState, type SlotChoice } from './state';
import { sanitizeWidgets } from './widgets/widget';

type Raw = Record<string, unknown>;

const ITEMS_MAX = 120;

/** Returns the parts of the requested pattern and accent that a piece supports. */
export function keepPattern(
  manifest: RoomManifest,
  component: Component | undefined,
  { pattern, accent }: Raw,
): Pick<SlotChoice, 'pattern' | 'accent'> {
  if (!component?.tintable) return {};
  const isKnown =
    typeof pattern === 'string' &&
    (pattern === PLAIN_PATTERN
      ? component.defaultPattern !== undefined
      : resolvePattern(manifest, component, null, pattern) !== undefined);
  return {
    ...(isKnown && { pattern }),
    ...(isHexColor(accent) && { accent: accent.toLowerCase() }),
  };
}

const keepFabric = (manifest: RoomManifest, component: Component | undefined, raw: Raw) => ({
  ...(component?.tintable && isHexColor(raw.tint) && { tint: raw.tint.toLowerCase() }),
  ...keepPattern(manifest, component, raw),
});

/** Returns the choice of a piece for a slot, with the colours that it supports. */
export const slotChoiceOf = (
  manifest: RoomManifest,
  component: Component | undefined,
  raw: Raw,
): SlotChoice => ({
  id: component?.id ?? null,
  ...keepFabric(manifest, component, raw),
  ...(raw.cycle === true && component?.tintable && component.cycle && { cycle: true }),
});

function cleanSlots(manifest: RoomManifest, value: unknown): RoomState['slots'] {
  const slots: RoomState['slots'] = {};
  for (const [slot, { options, optional }] of slotEntries(manifest)) {
    const raw = isRecord(value) ? value[slot] : undefined;
    if (!isRecord(raw)) continue;
    const id = raw.id === undefined ? options[0] : raw.id;
    if (id === null ? !optional : !isOneOf<unknown>(options, id)) continue;
    slots[slot] = slotChoiceOf(manifest, findComponent(manifest, id as string | null), raw);
  }
  return slots;
}

function cleanItem(manifest: RoomManifest, raw: unknown): PlacedItem[] {
  if (!isRecord(raw) || !isNumber(raw.x) || !isNumber(raw.y)) return [];
  const component = typeof raw.id === 'string' ? findItem(manifest, raw.id) : undefined;
  if (!component) return [];
  const { x, y, scale, z } = raw;
  const hasScale = isNumber(scale) && scale >= 0.25 && scale <= 4;
  return [
    {
      id: component.id,
      x,
      y,
      ...(hasScale && { scale }),
      ...(raw.flip === true && { flip: true }),
      ...(isNumber(z) && { z }),
      ...keepFabric(manifest, component, raw),
    },
  ];
}

function cleanAvatar(raw: unknown): RoomState['avatar'] {
  const modelPath = isRecord(raw) && raw.kind === 'live2d' ? raw.modelPath : undefined;
  return typeof modelPath === 'string' && modelPath && modelPath.length < 1024
    ? { kind: 'live2d', modelPath }
    : { kind: 'kez' };
}

function cleanSetup(raw: unknown): RoomState['setup'] {
  const done = isRecord(raw) ? raw.done : undefined;
  return Array.isArray(done)
    ? { done: ROOM_SETUP_STEPS.filter((step) => done.includes(step)) }
    : undefined;
}

/** Returns a stored or received room without anything that doesn't fit this pack. */
export function sanitizeRoomState(manifest: RoomManifest, raw: unknown): RoomState {
  const defaults = defaultRoomState(manifest.id);
  if (!isRecord(raw) || raw.preset !== manifest.id) return defaults;
  const items = Array.isArray(raw.items) ? raw.items.slice(0, ITEMS_MAX) : [];
  const setup = cleanSetup(raw.setup);
  const widgets = sanitizeWidgets(raw.widgets);
  const lighting = storedLighting(raw.lighting);
  return settleItems(manifest, {
    ...defaults,
    time: isOneOf(ROOM_TIMES, raw.time) ? raw.time : 'auto',
    slots: cleanSlots(manifest, raw.slots),
    items: items.flatMap((item) => cleanItem(manifest, item)),
    avatar: cleanAvatar(raw.avatar),
    ...(raw.plain === true && { plain: true }),
    ...(setup && { setup }),
    ...(widgets && { widgets }),
    ...(lighting && { lighting }),
  });
}
