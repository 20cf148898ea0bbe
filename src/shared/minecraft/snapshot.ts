import type { GameSnapshot } from '../ipc/games/bots';

/** The width of the map in blocks. */
export const MC_DASH_MAP_SIZE = 33;

/** The kinds of ground. The lower four bits of a map cell are an index into this list. */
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
  /** The game's slot number: 5 to 8 armour, 9 to 35 bag, 36 to 44 hotbar, 45 off-hand. */
  slot: number;
}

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
   * One byte for each block in base64, row by row from the top left. The companion is in the
   * middle. The upper four bits are the height, where 8 is level ground.
   */
  map: { size: number; cells: string } | null;
}
