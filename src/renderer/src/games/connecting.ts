import type { BotStatus } from '#shared/ipc/games/bots';
import { useT } from '../i18n/lang';

/** How far she is on her way into a game; null unless she is on it. */
export function useConnectingLabel(status?: BotStatus): string | null {
  const t = useT();
  if (status?.kind !== 'connecting') return null;
  // Without a stage, she has lost the world and tries to get back in.
  if (!status.stage) return t('Reconnecting…');
  return status.stage === 'joining' ? t('Joining your world...') : t('Starting companion...');
}
