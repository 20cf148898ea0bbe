import type { ComponentType } from 'react';
import type { Placement, RoomPresetId } from '#shared/rooms/names';

/** The panels of the editor, in the order of the rail. */
export const PANEL_IDS = [
  'avatar',
  'room',
  'fabrics',
  'furniture',
  'items',
  'misc',
  'lighting',
] as const;
export type PanelId = (typeof PANEL_IDS)[number];

export const PANEL_NAMES = {
  avatar: 'Avatar',
  room: 'Room',
  fabrics: 'Walls & fabrics',
  furniture: 'Furniture',
  items: 'Items',
  misc: 'Utilities',
  lighting: 'Lighting',
} as const satisfies Record<PanelId, string>;

/** What each panel holds. A panel takes no properties: `useRoom` and `useEditor` give it all. */
export const PANELS: Partial<Record<PanelId, ComponentType>> = {};

export const ROOM_PRESET_LABEL = {
  cozy: 'Cozy',
  gamer: 'Gamer',
  forest: 'Forest',
} as const satisfies Record<RoomPresetId, string>;

/** The headings of the items, by where they can stand. */
export const ITEM_GROUPS = [
  { placement: 'floor', heading: 'Floor' },
  { placement: 'surface', heading: 'Shelves' },
  { placement: 'wall', heading: 'Walls' },
] as const satisfies { placement: Placement; heading: string }[];
