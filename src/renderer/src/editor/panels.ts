import type { ComponentType } from 'react';
import { AvatarPanel } from './panels/AvatarPanel';
import { ItemsPanel } from './panels/ItemsPanel';
import { LightingPanel } from './panels/LightingPanel';
import { RoomPanel } from './panels/RoomPanel';
import { FabricsPanel, FurniturePanel } from './panels/SlotSection';
import { WidgetsPanel } from './panels/WidgetsPanel';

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

/** What each panel holds. A panel takes no properties: `useRoom` and `useEditorStore` give it all. */
export const PANELS: Record<PanelId, ComponentType> = {
  avatar: AvatarPanel,
  room: RoomPanel,
  fabrics: FabricsPanel,
  furniture: FurniturePanel,
  items: ItemsPanel,
  misc: WidgetsPanel,
  lighting: LightingPanel,
};
