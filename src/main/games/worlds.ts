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

// Each game that companions can join has its place here, unless a test has brought its own.
for (const module of [minecraft, dontStarve, stardew])
  if (isAvailable(module.id) && !getGameModule(module.id)) registerGameModule(module);

/** The games whose worlds the page shows. */
const shown = new Set<GameId>();

/** Looks for worlds that companions can join, in every game, and tells the page of each change. */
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

/** Has a world looked for all the time while a page shows it, and else now and then. */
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

/** The world of a game as it is right now, or as it was last seen. */
export async function checkWorld(game: GameId): Promise<WorldState> {
  const module = getGameModule(game);
  if (!module) return { game, kind: 'unavailable' };
  return module.watcher.checkNow().catch(() => module.getWorldState());
}
