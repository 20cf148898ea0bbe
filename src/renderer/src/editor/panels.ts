import type { ComponentType } from 'react';
import type { PanelId } from './panelNames';
import { AvatarPanel } from './panels/AvatarPanel';
import { ItemsPanel } from './panels/ItemsPanel';
import { LightingPanel } from './panels/LightingPanel';
import { RoomPanel } from './panels/RoomPanel';
import { FabricsPanel, FurniturePanel } from './panels/SlotSection';
import { WidgetsPanel } from './panels/WidgetsPanel';

/** The component of each panel. Panels have no props: they use `useRoom` and `useEditorStore`. */
export const PANELS: Record<PanelId, ComponentType> = {
  avatar: AvatarPanel,
  room: RoomPanel,
  fabrics: FabricsPanel,
  furniture: FurniturePanel,
  items: ItemsPanel,
  misc: WidgetsPanel,
  lighting: LightingPanel,
};
