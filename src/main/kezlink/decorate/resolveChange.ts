import { isRecord } from '#shared/json';
import { slotLabel } from '#shared/rooms/description';
import { slotComponent } from '#shared/rooms/edits';
import type { Component, RoomManifest } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import { PLAIN_PATTERN } from '#shared/rooms/patterns/definitions';
import { findItem, patternsFor, slotEntries } from '#shared/rooms/resolve';
import type { RoomState } from '#shared/rooms/state';
import type { RoomOp, RoomSide } from '#shared/rooms/together';
import type { RoomSnapshot } from '../together/snapshot';
import { findNamed, simplifyName } from './names';
import { colourList, coloursOf, nameOf, optionsOf, patternList } from './offers';

/** A change as the companion's model requested it. */
interface RequestedChange {
  what: string;
  target: string;
  value: string;
  /** What to call the change in a refusal. */
  label: string;
}

const field = (value: unknown, max: number) =>
  typeof value === 'string' ? value.slice(0, max).trim() : '';

export function parseChange(raw: unknown): RequestedChange {
  const given = isRecord(raw) ? raw : {};
  const what = field(given.do, 12).toLowerCase();
  const target = field(given.target, 60);
  const value = field(given.value, 60);
  return { what, target, value, label: `"${target || value || what || 'that'}"` };
}

/** An operation, or the reason why it isn't possible. */
type Resolution = RoomOp | string;

const TIMES = new Map<string, RoomState['time']>([
  ['auto', 'auto'],
  ['clock', 'auto'],
  ['real', 'auto'],
  ['day', 'day'],
  ['daytime', 'day'],
  ['dusk', 'dusk'],
  ['evening', 'dusk'],
  ['sunset', 'dusk'],
  ['night', 'night'],
]);

const SIDES: [words: RegExp, side: RoomSide][] = [
  [/\bleft\b/, 'left'],
  [/\bright\b/, 'right'],
  [/\b(middle|center|centre)\b/, 'middle'],
];
const sideIn = (text: string) => SIDES.find(([words]) => words.test(simplifyName(text)))?.[1];

interface ItemPart {
  index: number;
  component: Component;
}
interface SlotPart {
  slot: SlotId;
  /** The piece that was named. Without it, the name meant the place itself. */
  option?: Component;
}

const currentItems = ({ manifest, state }: RoomSnapshot) =>
  state.items.flatMap(({ id }, index): [string, ItemPart][] => {
    const component = findItem(manifest, id);
    return component ? [[component.name, { index, component }]] : [];
  });

/** The places for furniture, by their own names and by the piece that is there. */
function currentSlots({ manifest, state }: RoomSnapshot): [string, SlotPart][] {
  const slots = slotEntries(manifest).map(([slot]) => slot);
  return [
    ...slots.flatMap((slot): [string, SlotPart][] => [
      [slotLabel(manifest, slot), { slot }],
      [slot, { slot }],
    ]),
    ...slots.flatMap((slot): [string, SlotPart][] => {
      const shown = slotComponent(manifest, state, slot);
      return shown ? [[shown.name, { slot, option: shown }]] : [];
    }),
  ];
}

const slotOptions = ({ manifest }: RoomSnapshot) =>
  slotEntries(manifest).flatMap(([slot]) =>
    optionsOf(manifest, slot).map((option): [string, SlotPart] => [option.name, { slot, option }]),
  );

/** Finds something that is in the room, or a place for furniture. */
const findPart = (room: RoomSnapshot, name: string) =>
  findNamed<ItemPart | SlotPart>([...currentItems(room), ...currentSlots(room)], name);

const shownComponent = ({ manifest, state }: RoomSnapshot, part: ItemPart | SlotPart) =>
  'slot' in part ? slotComponent(manifest, state, part.slot) : part.component;

const placeName = ({ manifest }: RoomSnapshot, slot: SlotId) =>
  slotLabel(manifest, slot).toLowerCase();

const isNothing = (value: string) => ['none', 'nothing', 'remove'].includes(simplifyName(value));

function add(room: RoomSnapshot, { target, value, label }: RequestedChange): Resolution {
  const name = target || value;
  const items = room.manifest.components.flatMap((component): [string, Component][] =>
    component.slot === 'item' ? [[component.name, component]] : [],
  );
  const found = findNamed<Component | SlotPart>(
    [...items, ...currentSlots(room), ...slotOptions(room)],
    name,
  );
  if (!found) return `${label} is not something this room has`;
  if ('frames' in found) {
    const side = value === name ? undefined : sideIn(value);
    return { op: 'add', id: found.id, ...(side && { side }) };
  }
  const { slot } = found;
  const shown = slotComponent(room.manifest, room.state, slot);
  const options = optionsOf(room.manifest, slot);
  const named = options.map((option) => [option.name, option] as const);
  // Replace the piece that is there only if another one was named.
  const option = found.option ?? shown ?? findNamed(named, name) ?? options[0];
  if (!option || option === shown) return `${label} is already in the room`;
  return { op: 'swap', slot, id: option.id };
}

function remove(room: RoomSnapshot, { target, value, label }: RequestedChange): Resolution {
  const part = findPart(room, target || value);
  const shown = part && shownComponent(room, part);
  if (!shown) return `${label} is not in the room now`;
  if ('index' in part) return { op: 'remove', index: part.index, id: shown.id };
  return room.manifest.slots[part.slot]?.optional
    ? { op: 'swap', slot: part.slot, id: null }
    : `the ${placeName(room, part.slot)} cannot be taken out of this room`;
}

function move(room: RoomSnapshot, { target, value, label }: RequestedChange): Resolution {
  const part = findPart(room, target);
  if (!part || 'slot' in part) {
    return `${label} is not an item in the room now (only items can be moved, not room parts)`;
  }
  const side = sideIn(value);
  return side
    ? { op: 'move', index: part.index, id: part.component.id, side }
    : `"${value || 'there'}": items can be moved to the left, right or middle`;
}

function colour(room: RoomSnapshot, { target, value, label }: RequestedChange): Resolution {
  const part = findPart(room, target);
  const shown = part && shownComponent(room, part);
  if (!shown) return `${label} is not in the room now`;
  const name = nameOf(shown);
  if (!shown.tintable) return `the ${name} only comes in one colour`;
  const colours = coloursOf(shown);
  const tint =
    colours.find((one) => one.colour === value.toLowerCase())?.colour ??
    findNamed(
      colours.map((one) => [one.word, one.colour]),
      value,
    );
  if (!tint) {
    const asked = value ? `"${value}"` : 'such';
    return `no ${asked} colour for the ${name}; its colours are ${colourList(shown)}`;
  }
  return 'slot' in part
    ? { op: 'slot_tint', slot: part.slot, tint }
    : { op: 'item_tint', index: part.index, id: shown.id, tint };
}

const NO_PATTERN = [PLAIN_PATTERN, 'none', 'no pattern', 'solid'];

function patternNamed(manifest: RoomManifest, component: Component, value: string) {
  if (NO_PATTERN.includes(simplifyName(value))) return PLAIN_PATTERN;
  const names = patternsFor(manifest, component).flatMap(({ id, name, adjective }) =>
    [adjective, name, id].map((word) => [word, id] as const),
  );
  return findNamed(names, value);
}

function pattern(room: RoomSnapshot, { target, value, label }: RequestedChange): Resolution {
  const part = findPart(room, target);
  const shown = part && shownComponent(room, part);
  if (!shown) return `${label} is not in the room now`;
  const name = nameOf(shown);
  const offered = patternList(room.manifest, shown);
  if (!offered) return `the ${name} takes no patterns`;
  const chosen = patternNamed(room.manifest, shown, value);
  if (!chosen) {
    const asked = value ? `"${value}"` : 'such';
    return `no ${asked} pattern for the ${name}; it can be plain or ${offered}`;
  }
  return 'slot' in part
    ? { op: 'slot_pattern', slot: part.slot, pattern: chosen }
    : { op: 'item_pattern', index: part.index, id: shown.id, pattern: chosen };
}

function swap(room: RoomSnapshot, { target, value, label }: RequestedChange): Resolution {
  const slots = [...currentSlots(room), ...slotOptions(room)];
  const part = findNamed(slots, target) ?? findNamed(slots, value);
  if (!part) return `${label} is not a part of this room`;
  const { slot } = part;
  const place = placeName(room, slot);
  const isOptional = room.manifest.slots[slot]?.optional;
  if (isNothing(value)) {
    return isOptional
      ? { op: 'swap', slot, id: null }
      : `the ${place} cannot be taken out of this room`;
  }
  const shown = slotComponent(room.manifest, room.state, slot);
  const options = optionsOf(room.manifest, slot);
  const option = value
    ? findNamed(
        options.map((one) => [one.name, one]),
        value,
      )
    : [part.option, ...options].find((one) => one && one !== shown);
  if (option) return { op: 'swap', slot, id: option.id };
  return `the ${place} can be ${options.map(nameOf).join(', ')}${isOptional ? ', or none' : ''}`;
}

function time(_: RoomSnapshot, { target, value, label }: RequestedChange): Resolution {
  const wanted = TIMES.get(simplifyName(value || target));
  return wanted
    ? { op: 'time', time: wanted }
    : `${label}: the time of day can be auto, day, dusk or night`;
}

const CHANGES = new Map<string, (room: RoomSnapshot, change: RequestedChange) => Resolution>([
  ['add', add],
  ['remove', remove],
  ['move', move],
  ['color', colour],
  ['colour', colour],
  ['pattern', pattern],
  ['swap', swap],
  ['time', time],
]);

/** Turns a requested change into an operation for this room, or returns why it isn't possible. */
export function resolveChange(room: RoomSnapshot, change: RequestedChange): Resolution {
  const resolve = CHANGES.get(change.what);
  return resolve
    ? resolve(room, change)
    : `"${change.what || 'that'}" is not a change you can make (use add, remove, move, color, pattern, swap or time)`;
}
