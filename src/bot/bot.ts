import { GAME_NAMES, type GameId } from '#shared/games/names';
import type { Join } from './body';
import { stampLogs } from './link/log';
import { Program, parentPort } from './link/program';
import { play } from './play';

// The entry of the process that plays for a companion.

/** Loads the code of a game when a companion plays it. */
const GAMES: Partial<Record<GameId, () => Promise<Join>>> = {
  minecraft: async () => (await import('./minecraft/join')).join,
  dontstarve: async () => (await import('./dontstarve/join')).join,
  stardew: async () => (await import('./stardew/join')).join,
};

async function joinFor(game: GameId): Promise<Join> {
  const load = GAMES[game];
  if (!load) throw new Error(`companions have no body for ${GAME_NAMES[game]}`);
  return load();
}

stampLogs();
await play(new Program(parentPort()), joinFor);
