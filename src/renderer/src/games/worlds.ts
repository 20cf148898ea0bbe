import { useEffect } from 'react';
import { create } from 'zustand';
import type { GameId } from '#shared/games/names';
import type { WorldState } from '#shared/ipc/games/bots';
import { kez } from '../link/kez';

/** The user's worlds in each game, as they were last seen. */
const useWorlds = create<Partial<Record<GameId, WorldState>>>(() => ({}));

kez.onWorldState((world) => useWorlds.setState({ [world.game]: world }));
kez.getWorldStates().then(
  (worlds) => useWorlds.setState((pushed) => ({ ...worlds, ...pushed })),
  // The next push tells.
  () => {},
);

const shown: GameId[] = [];

/** The user's world in a game. Whoever shows it has it looked for all the time meanwhile. */
export function useWorld(game: GameId): WorldState | undefined {
  useEffect(() => {
    if (!shown.includes(game)) kez.worldFollow(game, true);
    shown.push(game);
    return () => {
      shown.splice(shown.indexOf(game), 1);
      if (!shown.includes(game)) kez.worldFollow(game, false);
    };
  }, [game]);
  return useWorlds((worlds) => worlds[game]);
}

/** Looks for a world right now; without an answer the last one counts. */
export const lookForWorld = (game: GameId): Promise<WorldState | undefined> =>
  kez.worldCheckNow(game).catch(() => useWorlds.getState()[game]);
