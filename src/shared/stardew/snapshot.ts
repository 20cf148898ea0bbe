import type { GameSnapshot } from '../ipc/games/bots';

/** How a companion fares in Stardew Valley. */
export interface StardewSnapshot extends GameSnapshot {
  game: 'stardew';
  stamina: number;
  maxStamina: number;
  health: number;
  maxHealth: number;
  /** Of the season. */
  day: number;
  /** 1330 is half past one in the afternoon, and 2500 one at night. */
  time: number;
  timeText: string;
  season: string;
  weather: string;
  year: number;
  gold: number;
  /** What the game calls the place where she is. */
  location: string;
  x: number;
  y: number;
  sleeping: boolean;
  held: string | null;
  items: { slot: number; name: string; count: number }[];
}
