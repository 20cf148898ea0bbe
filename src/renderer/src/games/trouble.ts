import type { BotStatus } from '#shared/ipc/games/bots';
import { errorCopyText, hasErrorCopy } from '../errors/errorCopy';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';

/** What keeps a companion from a game, or from answering in it, in words for the user. */
export function useTrouble(status?: Pick<BotStatus, 'error' | 'message'>): string | null {
  const t = useT();
  if (!status?.error) return null;
  const { error, message = '' } = status;
  return hasErrorCopy(error) ? errorCopyText(error, t, message) : userFacingError(message);
}
