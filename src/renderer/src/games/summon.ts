import { codeOf } from '#shared/codedError';
import type { GameId } from '#shared/games/names';
import type { WorldState } from '#shared/ipc/games/bots';
import { errorMessageOf } from '#shared/ipc/rejection';
import { kez } from '../link/kez';
import type { Modal } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { obstacleInMinecraft } from './minecraft/obstacles';
import { lookForWorld } from './worlds';

/** Checks for games that have more obstacles than a missing world. */
const OBSTACLES: Partial<
  Record<GameId, (characterId: string, world?: WorldState) => Modal | null>
> = {
  minecraft: obstacleInMinecraft,
};

/** Calls a companion into a game. If no world is open, explains how to open one. */
export async function summon(characterId: string, game: GameId): Promise<void> {
  summonInto(characterId, game, await lookForWorld(game));
}

/** Calls her into this world, or shows what keeps her out. */
export function summonInto(characterId: string, game: GameId, world?: WorldState): void {
  const gameSetup: Modal | null =
    world?.kind === 'open' ? null : { kind: 'game-setup', characterId, game };
  const obstacle = OBSTACLES[game] ? OBSTACLES[game](characterId, world) : gameSetup;
  if (obstacle) useUiStore.getState().openModal(obstacle);
  else join(characterId, game);
}

/** Errors before a session begins, which no status reports. */
const REFUSALS = ['IN_ANOTHER_GAME', 'ACCOUNT_SWITCHING'];

/** Calls her into the open world. Her status appears above her chat. */
export function join(characterId: string, game: GameId): void {
  const { view, navigate, openModal } = useUiStore.getState();
  const isInChat = view.kind === 'chat' && view.characterId === characterId;
  if (!isInChat) navigate({ kind: 'chat', characterId });
  kez.summon(characterId, game).catch((failure) => {
    const error = codeOf(failure) ?? '';
    if (!REFUSALS.includes(error)) return;
    openModal({ kind: 'game-error', characterId, game, error, message: errorMessageOf(failure) });
  });
}
