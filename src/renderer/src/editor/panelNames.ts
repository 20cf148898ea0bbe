/** The panels in the order of the rail. */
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
