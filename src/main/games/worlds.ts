import type { GameId } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import type { WorldState } from '#shared/ipc/games/bots';
import { endsWithProgram } from '../service/endings';
import { logger } from '../service/log';
import { pushTo } from '../windows/push';
import { getGameModule, listGameModules } from './modules';

/** Looks for worlds that companions can join, in every game, and tells the page of each change. */
export function watchWorlds(): void {
  for (const { id, watcher } of listGameModules()) {
    watcher.start({
      onUpdate(state) {
        logger.info(`world of ${id}: ${state.kind}`);
        pushTo('main', IpcChannel.world.state, state);
      },
    });
    endsWithProgram('servers', `worlds of ${id}`, () => watcher.stop());
  }
}

export const worldStates = (): Partial<Record<GameId, WorldState>> =>
  Object.fromEntries(listGameModules().map((module) => [module.id, module.getWorldState()]));

/** The world of a game as it is right now, or as it was last seen. */
export async function checkWorld(game: GameId): Promise<WorldState> {
  const module = getGameModule(game);
  if (!module) return { game, kind: 'unavailable' };
  return module.watcher.checkNow().catch(() => module.getWorldState());
}
