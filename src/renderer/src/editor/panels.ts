import type { ComponentType } from 'react';
import type { PanelId } from './panelNames';
import { AvatarPanel } from './panels/AvatarPanel';
import { ItemsPanel } from './panels/ItemsPanel';
import { LightingPanel } from './panels/LightingPanel';
import { RoomPanel } from './panels/RoomPanel';
import { FabricsPanel, FurniturePanel } from './panels/SlotSection';
import { WidgetsPanel } from './panels/WidgetsPanel';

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
