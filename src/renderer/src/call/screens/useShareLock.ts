import { GAME_NAMES } from '#shared/games/names';
import type { Message } from '#shared/i18n/message';
import { visionGateReason } from '../../errors/visionGate';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';
import { useGameStatus, useInGame } from '../../stores/companions';

/**
 * Returns why the screen can't be shared with a companion now; `null` if it can. `whileInGame` is
 * the reason while she is in a `{game}`.
 */
export function useShareLock(characterId: string, whileInGame: Message): string | null {
  const t = useT();
  const model = useFollowed('model', kez.onLlmCapability, kez.getLlmCapability);
  const isInGame = useInGame(characterId);
  const game = useGameStatus(characterId)?.game;
  if (model?.vision === 'no') return visionGateReason(t, 'backseat', model.model);
  return isInGame && game ? t(whileInGame, { game: t(GAME_NAMES[game]) }) : null;
}
