import type { GameSnapshot } from '../ipc/games/bots';

export interface DstItem {
  /** What the game calls it. */
  prefab: string;
  count: number;
}

/** How a companion fares in Don't Starve Together. */
export interface DstSnapshot extends GameSnapshot {
  game: 'dontstarve';
  /** Whom she plays; empty while she has no body, as between two lives. */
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
  /** In the order of her slots. */
  items: DstItem[];
}
