import type { BotStatus } from '#shared/ipc/games/bots';
import { useT } from '../i18n/lang';

/** Returns the progress of a companion who is joining a game; `null` for others. */
export function useConnectingLabel(status?: BotStatus): string | null {
  const t = useT();
  if (status?.kind !== 'connecting') return null;
  // Without a stage, she has lost the connection to the world and is reconnecting.
  if (!status.stage) return t('Reconnecting…');
  return status.stage === 'joining' ? t('Joining your world...') : t('Starting companion...');
}
