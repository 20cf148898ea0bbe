import type { GameSnapshot } from '../ipc/games/bots';

export interface StardewSnapshot extends GameSnapshot {
  game: 'stardew';
  stamina: number;
  maxStamina: number;
  health: number;
  maxHealth: number;
  /** The day of the season. */
  day: number;
  /** The time as hours and minutes: 1330 is 1:30 pm, and 2500 is 1 am. */
  time: number;
  timeText: string;
  season: string;
  weather: string;
  year: number;
  gold: number;
  /** The game's name for the companion's location. */
  location: string;
  x: number;
  y: number;
  sleeping: boolean;
  held: string | null;
  items: { slot: number; name: string; count: number }[];
}
