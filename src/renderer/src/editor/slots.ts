import { slotComponent } from '#shared/rooms/edits';
import type { RoomManifest } from '#shared/rooms/manifest';
import type { ROOM_EDITOR_GROUPS, SlotId } from '#shared/rooms/names';
import { slotEntries } from '#shared/rooms/resolve';
import type { RoomState } from '#shared/rooms/state';

/** A panel with a choice of pieces for slots. */
export type SlotGroup = (typeof ROOM_EDITOR_GROUPS)[number];

/** The panel for each slot, unless its pack sets another. Sections follow this order. */
const SLOT_GROUP: Record<SlotId, SlotGroup> = {
  view: 'room',
  shell: 'fabrics',
  curtains: 'fabrics',
  rug: 'fabrics',
  bed: 'furniture',
  shelf: 'furniture',
  chair: 'furniture',
  campfire: 'furniture',
  lamp: 'furniture',
  lights: 'furniture',
  tree: 'furniture',
};
const SECTION_ORDER = Object.keys(SLOT_GROUP);

/** Slots whose pieces fill the whole picture. Thumbnails of the others are cropped. */
export const SCENE_SLOTS: readonly SlotId[] = ['view', 'shell'];

export const slotGroup = (slot: SlotId, manifest?: RoomManifest): SlotGroup =>
  manifest?.slots[slot]?.group ?? SLOT_GROUP[slot];

export const groupSlots = (slots: readonly SlotId[], group: SlotGroup, manifest?: RoomManifest) =>
  slots
    .filter((slot) => slotGroup(slot, manifest) === group)
    .sort((a, b) => SECTION_ORDER.indexOf(a) - SECTION_ORDER.indexOf(b));

/** Returns the slots with something to choose, in drawing order. */
export const editableSlots = (manifest: RoomManifest, state: RoomState): SlotId[] =>
  slotEntries(manifest)
    .filter(
      ([slot, { options, optional }]) =>
        options.length > 1 || optional || slotComponent(manifest, state, slot)?.tintable,
    )
    .sort(([, a], [, b]) => a.z - b.z)
    .map(([slot]) => slot);
