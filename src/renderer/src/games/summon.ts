import { codeOf } from '#shared/codedError';
import type { GameId } from '#shared/games/names';
import { errorMessageOf } from '#shared/ipc/rejection';
import { kez } from '../link/kez';
import { useUiStore } from '../stores/uiStore';
import { lookForWorld } from './worlds';

/** Has a companion join a game, once there is a world for her. */
export async function summon(characterId: string, game: GameId): Promise<void> {
  const world = await lookForWorld(game);
  if (world?.kind === 'open') join(characterId, game);
  else useUiStore.getState().openModal({ kind: 'game-setup', characterId, game });
}

/** Nothing was begun, so no status tells of these. */
const REFUSALS = ['IN_ANOTHER_GAME', 'ACCOUNT_SWITCHING'];

/** Sends her into the open world, and shows how she fares. */
export function join(characterId: string, game: GameId): void {
  const { view, navigate, openModal } = useUiStore.getState();
  const isInChat = view.kind === 'chat' && view.characterId === characterId;
  navigate({ kind: isInChat ? 'chat' : 'character', characterId });
  kez.summon(characterId, game).catch((failure) => {
    const error = codeOf(failure) ?? '';
    if (!REFUSALS.includes(error)) return;
    openModal({ kind: 'game-error', characterId, game, error, message: errorMessageOf(failure) });
  });
}
