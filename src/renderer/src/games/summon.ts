import { codeOf } from '#shared/codedError';
import type { GameId } from '#shared/games/names';
import type { WorldState } from '#shared/ipc/games/bots';
import { errorMessageOf } from '#shared/ipc/rejection';
import { kez } from '../link/kez';
import type { Modal } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { obstacleInMinecraft } from './minecraft/obstacles';
import { lookForWorld } from './worlds';

/** What keeps a companion out, in games that know more than that no world is open. */
const OBSTACLES: Partial<
  Record<GameId, (characterId: string, world?: WorldState) => Modal | null>
> = {
  minecraft: obstacleInMinecraft,
};

/** Has a companion join a game, once there is a world for her. */
export async function summon(characterId: string, game: GameId): Promise<void> {
  summonInto(characterId, game, await lookForWorld(game));
}

/** Has her join that world, or tells what keeps her out. */
export function summonInto(characterId: string, game: GameId, world?: WorldState): void {
  const usual: Modal | null =
    world?.kind === 'open' ? null : { kind: 'game-setup', characterId, game };
  const obstacle = OBSTACLES[game] ? OBSTACLES[game](characterId, world) : usual;
  if (obstacle) useUiStore.getState().openModal(obstacle);
  else join(characterId, game);
}

/** Nothing was begun, so no status tells of these. */
const REFUSALS = ['IN_ANOTHER_GAME', 'ACCOUNT_SWITCHING'];

/** Has her join whatever world is open. The game above her chat shows how she fares. */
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
