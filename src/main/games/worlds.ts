import type { WebContents } from 'electron';
import { isAvailable } from '#shared/games/catalogue';
import type { GameId } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import type { WorldState } from '#shared/ipc/games/bots';
import { onProgramEnd } from '../service/endings';
import { logger } from '../service/log';
import { onPageEnd } from '../windows/pageEnd';
import { pushTo } from '../windows/push';
import { dontStarve } from './dontstarve/module';
import { minecraft } from './minecraft/module';
import { getGameModule, listGameModules, registerGameModule } from './modules';
import { finishReplacing } from './replaceFolder';
import { stardew } from './stardew/module';

// Register each available game, unless a test has registered its own.
for (const module of [minecraft, dontStarve, stardew])
  if (isAvailable(module.id) && !getGameModule(module.id)) registerGameModule(module);

/** The games whose worlds a page shows. */
const shown = new Set<GameId>();

/** Watches for worlds in every game, and pushes each change to the page. */
export function watchWorlds(): void {
  void finishReplacing();
  for (const { id, watcher } of listGameModules()) {
    watcher.start({
      onUpdate(state) {
        logger.info(`world of ${id}: ${state.kind}`);
        pushTo('main', IpcChannel.world.state, state);
      },
    });
    if (shown.has(id)) watcher.lookOften?.(true);
    onProgramEnd('servers', `worlds of ${id}`, () => watcher.stop());
  }
}

/** Sets whether a page shows a game's world. The search is then more frequent. */
export function followWorld(game: GameId, isShown: boolean, page: WebContents): void {
  onPageEnd(page, unfollowAll);
  if (isShown) shown.add(game);
  else shown.delete(game);
  getGameModule(game)?.watcher.lookOften?.(isShown);
}

function unfollowAll(): void {
  for (const game of shown) getGameModule(game)?.watcher.lookOften?.(false);
  shown.clear();
}

export const worldStates = (): Partial<Record<GameId, WorldState>> =>
  Object.fromEntries(listGameModules().map((module) => [module.id, module.getWorldState()]));

/** Checks a game's world now. If that fails, returns the last known state. */
export async function checkWorld(game: GameId): Promise<WorldState> {
  const module = getGameModule(game);
  if (!module) return { game, kind: 'unavailable' };
  return module.watcher.checkNow().catch(() => module.getWorldState());
}
