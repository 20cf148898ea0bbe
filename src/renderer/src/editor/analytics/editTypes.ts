import { isNeutralLighting } from '#shared/rooms/lighting';
import type { RoomManifest } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import { isPresetColour, swatchesFor } from '#shared/rooms/palette';
import { findItem, resolvePattern, resolveSlots } from '#shared/rooms/resolve';
import type { PlacedItem, RoomState, SlotChoice } from '#shared/rooms/state';
import { widgetChanges } from '#shared/rooms/widgets/edits';

export type EditType =
  | 'swap_component'
  | 'view_change'
  | 'recolour'
  | 'remove_slot'
  | 'add_item'
  | 'move_item'
  | 'scale_item'
  | 'flip_item'
  | 'recolour_item'
  | 'layer_item'
  | 'delete_item'
  | 'preset_change'
  | 'time_of_day'
  | 'avatar_change'
  | 'pattern_change'
  | 'accent_change'
  | 'light_colour'
  | 'light_cycle'
  | 'widget_add'
  | 'widget_remove'
  | 'widget_edit'
  | 'widget_move'
  | 'lighting';

type Change = [type: EditType, isChanged: boolean];

const differs = (before: unknown, after: unknown) =>
  JSON.stringify(before ?? null) !== JSON.stringify(after ?? null);

/** Returns the slots of a pack that hold lights. */
export const lightSlotsOf = ({ components }: RoomManifest) =>
  new Set(
    components.flatMap(({ slot, cycle, frames }) => {
      const isLight = cycle || Object.values(frames).some((frame) => frame?.glowTint);
      return slot !== 'item' && isLight ? [slot] : [];
    }),
  );

function slotChanges(
  slot: SlotId,
  isLight: boolean,
  before: SlotChoice | undefined,
  after: SlotChoice | undefined,
): Change[] {
  const styleChanges: Change[] = [
    [isLight ? 'light_colour' : 'recolour', differs(before?.tint, after?.tint)],
    ['pattern_change', differs(before?.pattern, after?.pattern)],
    ['accent_change', differs(before?.accent, after?.accent)],
    ['light_cycle', Boolean(before?.cycle) !== Boolean(after?.cycle)],
  ];
  if (before?.id === after?.id) return styleChanges;
  if (after?.id === null) return [['remove_slot', true]];
  // Colouring the default piece also stores its id, which isn't a swap.
  const isFirstStyle = !before && styleChanges.some(([, isChanged]) => isChanged);
  return isFirstStyle ? styleChanges : [[slot === 'view' ? 'view_change' : 'swap_component', true]];
}

function itemChanges(before: PlacedItem, after: PlacedItem): Change[] {
  if (before.id !== after.id) return [['layer_item', true]];
  return [
    ['move_item', before.x !== after.x || before.y !== after.y],
    ['scale_item', (before.scale ?? 1) !== (after.scale ?? 1)],
    ['flip_item', Boolean(before.flip) !== Boolean(after.flip)],
    ['recolour_item', differs(before.tint, after.tint)],
    ['pattern_change', differs(before.pattern, after.pattern)],
    ['accent_change', differs(before.accent, after.accent)],
    ['layer_item', differs(before.z, after.z)],
  ];
}

function listChanges(before: readonly PlacedItem[], after: readonly PlacedItem[]): Change[] {
  if (before.length !== after.length) {
    return [[after.length > before.length ? 'add_item' : 'delete_item', true]];
  }
  return before.flatMap((item, index) => itemChanges(item, after[index] as PlacedItem));
}

/** Returns the kinds of changes between two versions of a room. */
export function classifyEdit(
  before: RoomState,
  after: RoomState,
  lights: ReadonlySet<SlotId> = new Set(),
): EditType[] {
  if (before.preset !== after.preset || Boolean(before.plain) !== Boolean(after.plain)) {
    return ['preset_change'];
  }
  const slots = new Set(Object.keys({ ...before.slots, ...after.slots }) as SlotId[]);
  const changes: Change[] = [
    ['time_of_day', before.time !== after.time],
    ['avatar_change', differs(before.avatar, after.avatar)],
    ...[...slots].flatMap((slot) =>
      slotChanges(slot, lights.has(slot), before.slots[slot], after.slots[slot]),
    ),
    ...listChanges(before.items, after.items),
    ...widgetChanges(before.widgets, after.widgets).flatMap((change): Change[] => {
      if (change.action !== 'edited') {
        return [[change.action === 'added' ? 'widget_add' : 'widget_remove', true]];
      }
      const moved = change.changed.includes('position');
      return [
        ['widget_move', moved],
        ['widget_edit', change.changed.length > (moved ? 1 : 0)],
      ];
    }),
    ['lighting', differs(before.lighting, after.lighting)],
  ];
  return [...new Set(changes.flatMap(([type, isChanged]) => (isChanged ? [type] : [])))];
}

/** Returns statistics of a room for analytics. */
export function roomShapeOf(manifest: RoomManifest, state: RoomState) {
  const pieces = [
    ...resolveSlots(manifest, state).map((shown) => ({
      ...shown,
      accent: state.slots[shown.slot]?.accent,
    })),
    ...state.items.flatMap((item) => {
      const component = findItem(manifest, item.id);
      if (!component) return [];
      const tint = item.tint ?? component.defaultTint;
      const pattern = resolvePattern(manifest, component, tint, item.pattern, item.accent);
      return [{ component, tint, pattern, accent: item.accent, cycle: undefined }];
    }),
  ];
  const count = (is: (piece: (typeof pieces)[number]) => unknown) => pieces.filter(is).length;
  return {
    patterned: count(({ pattern }) => pattern),
    accents: count(({ pattern, accent }) => pattern && accent),
    cycling: count(({ cycle }) => cycle),
    particles: count(({ component }) =>
      Object.values(component.frames).some((frame) => frame?.particles),
    ),
    customColors: count(
      ({ component, tint, cycle }) =>
        component.tintable && tint && !cycle && !isPresetColour(swatchesFor(component), tint),
    ),
    widgets: state.widgets?.length ?? 0,
    lit: !isNeutralLighting(state.lighting),
  };
}
export type RoomShape = ReturnType<typeof roomShapeOf>;
