import type { GameSnapshot } from '../ipc/games/bots';

export interface DstItem {
  /** The game's id. */
  prefab: string;
  count: number;
}

export interface DstSnapshot extends GameSnapshot {
  game: 'dontstarve';
  /**
   * The game character that the companion plays. Empty while she has no body, such as after a
   * death.
   */
  prefab: string;
  health: number;
  healthMax: number;
  hunger: number;
  hungerMax: number;
  sanity: number;
  sanityMax: number;
  day: number;
  season: string;
  phase: string;
  /** In degrees. */
  temperature: number;
  held: string | null;
  x: number;
  z: number;
  /** In the order of the slots. */
  items: DstItem[];
}
