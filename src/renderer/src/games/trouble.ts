import type { BotStatus } from '#shared/ipc/games/bots';
import { errorCopyText, hasErrorCopy } from '../errors/errorCopy';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { useGameStatus } from '../stores/companions';

/** The class of a failure, as the user's texts know it. A world that sends her away isn't closed. */
export const troubleClass = ({ error = '', endReason }: Pick<BotStatus, 'error' | 'endReason'>) =>
  error === 'LAN_NOT_OPEN' && endReason === 'kicked' ? 'KICKED' : error;

/** What keeps a companion from a game, or from answering in it, in words for the user. */
export function useTrouble(
  status?: Pick<BotStatus, 'error' | 'message' | 'midSession' | 'endReason'>,
): string | null {
  const t = useT();
  if (!status?.error) return null;
  const { message = '', midSession } = status;
  const error = troubleClass(status);
  // Its copy is for whoever didn't get in, and a dialog has told of the rest.
  if (error === 'BOT_CRASH' && midSession) return null;
  return hasErrorCopy(error) ? errorCopyText(error, t, message) : userFacingError(message);
}

const MISSED_WORLD = ['LAN_NOT_OPEN', 'GAME_WORLD_NOT_OPEN'];

/** What a game's panel says of it, beside what it shows by itself. */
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
