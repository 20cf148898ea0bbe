import type { WorldState } from '../ipc/games/bots';

/** The state of the farm in the user's game. */
export type StardewWorldState = WorldState & {
  game: 'stardew';
  kind: 'not_installed' | 'closed' | 'game_running_no_save' | 'open';
  /** Like the season and day, only known of an open farm. */
  farmName?: string;
  season?: string;
  day?: number;
};
