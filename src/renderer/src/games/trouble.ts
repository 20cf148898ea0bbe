import type { BotStatus } from '#shared/ipc/games/bots';
import { errorCopyText, hasErrorCopy } from '../errors/errorCopy';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { useGameStatus } from '../stores/companions';

/**
 * Returns the error code for the user's texts. Being kicked from a world has its own code.
 */
export const troubleClass = ({ error = '', endReason }: Pick<BotStatus, 'error' | 'endReason'>) =>
  error === 'LAN_NOT_OPEN' && endReason === 'kicked' ? 'KICKED' : error;

/** Returns the error of a companion's game as a text for the user. */
export function useTrouble(
  status?: Pick<BotStatus, 'error' | 'message' | 'midSession' | 'endReason'>,
): string | null {
  const t = useT();
  if (!status?.error) return null;
  const { message = '', midSession } = status;
  const error = troubleClass(status);
  // The text is about joining. After a crash during the game, a dialog has explained it.
  if (error === 'BOT_CRASH' && midSession) return null;
  return hasErrorCopy(error) ? errorCopyText(error, t, message) : userFacingError(message);
}

const MISSED_WORLD = ['LAN_NOT_OPEN', 'GAME_WORLD_NOT_OPEN'];

/** Returns the error to show in a game's panel; `null` if the panel shows it elsewhere. */
export function useCompanionTrouble(
  characterId: string,
  { isWorldOpen = false } = {},
): string | null {
  const status = useGameStatus(characterId);
  const error = status ? troubleClass(status) : '';
  const isShown =
    error === 'GAME_PACK_DOWNLOAD_FAILED' || (isWorldOpen && MISSED_WORLD.includes(error));
  return useTrouble(isShown ? undefined : status);
}
