import { create } from 'zustand';
import type { GameId } from '#shared/games/names';
import type { WorldState } from '#shared/ipc/games/bots';
import { kez } from '../link/kez';

/** The user's worlds in each game, as they were last seen. */
export const useWorlds = create<Partial<Record<GameId, WorldState>>>(() => ({}));

kez.onWorldState((world) => useWorlds.setState({ [world.game]: world }));
kez.getWorldStates().then(
  (worlds) => useWorlds.setState((pushed) => ({ ...worlds, ...pushed })),
  // The next push tells.
  () => {},
);

/** Looks for a world right now; without an answer the last one counts. */
export const lookForWorld = (game: GameId): Promise<WorldState | undefined> =>
  kez.worldCheckNow(game).catch(() => useWorlds.getState()[game]);
