import type { GameSnapshot } from '../ipc/games/bots';

/** The map shows at most so many blocks from edge to edge. */
export const MC_DASH_MAP_SIZE = 33;

/** What a cell of the map is made of; its index is the cell's lower four bits. */
export const MAP_GROUND = [
  'void',
  'grass',
  'dirt',
  'stone',
  'sand',
  'water',
  'lava',
  'wood',
  'leaves',
  'plant',
  'snow',
  'nether',
  'end',
  'ore',
  'built',
  'misc',
] as const;

export interface McItem {
  name: string;
  count: number;
  /** As the game numbers the window of the inventory: 5 to 8 armour, 9 to 35 bag, 36 to 44 hotbar, 45 off-hand. */
  slot: number;
}

/** How a companion fares in Minecraft. */
export interface McSnapshot extends GameSnapshot {
  game: 'minecraft';
  dimension: string;
  pos: { x: number; y: number; z: number };
  /** In radians. */
  yaw: number;
  health: number;
  food: number;
  held: string | null;
  items: McItem[];
  /**
   * In base64, one byte a cell, row by row from the top left, with her in the middle. The upper four
   * bits are its height, 8 for level ground.
   */
  map: { size: number; cells: string } | null;
}
