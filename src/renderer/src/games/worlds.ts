import { useEffect } from 'react';
import { create } from 'zustand';
import type { GameId } from '#shared/games/names';
import type { WorldState } from '#shared/ipc/games/bots';
import { kez } from '../link/kez';

/** The last known state of the user's world in each game. */
const useWorlds = create<Partial<Record<GameId, WorldState>>>(() => ({}));

kez.onWorldState((world) => useWorlds.setState({ [world.game]: world }));
kez.getWorldStates().then(
  (worlds) => useWorlds.setState((pushed) => ({ ...worlds, ...pushed })),
  // Ignore the error: the next push brings the state.
  () => {},
);

const followed: GameId[] = [];

/**
 * Returns the user's world in a game. While the component is mounted, the main process keeps
 * looking for it.
 */
export function useWorld(game: GameId): WorldState | undefined {
  useEffect(() => {
    if (!followed.includes(game)) kez.worldFollow(game, true);
    followed.push(game);
    return () => {
      followed.splice(followed.indexOf(game), 1);
      if (!followed.includes(game)) kez.worldFollow(game, false);
    };
  }, [game]);
  return useWorlds((worlds) => worlds[game]);
}

/** Looks for a world at once. If that fails, returns the last known state. */
export const lookForWorld = (game: GameId): Promise<WorldState | undefined> =>
  kez.worldCheckNow(game).catch(() => useWorlds.getState()[game]);
