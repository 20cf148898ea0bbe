import type { BotStatus } from '#shared/ipc/games/bots';
import { useT } from '../i18n/lang';

/** How far she is on her way into a game; null unless she is on it. */
export function useConnectingLabel(status?: BotStatus): string | null {
  const t = useT();
  if (status?.kind !== 'connecting') return null;
  return status.stage === 'joining' ? t('Joining your world...') : t('Starting companion...');
}
