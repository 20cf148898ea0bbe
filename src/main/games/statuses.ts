import { IpcChannel } from '#shared/ipc/contract';
import type { BotStatus } from '#shared/ipc/games/bots';
import { onProfileEnd } from '../service/endings';
import { pushTo } from '../windows/push';

/** The latest status of every companion who isn't idle. */
const statuses = new Map<string, BotStatus>();

// Don't show errors of one account to the next one.
onProfileEnd('what companions do in games', () => statuses.clear(), 'bots');

export const botStatuses = (): BotStatus[] => [...statuses.values()];

/** Sends a companion's status in a game to the page. */
export function broadcastStatus(status: BotStatus): void {
  pushTo('main', IpcChannel.bot.status, status);
  if (status.kind === 'idle') statuses.delete(status.characterId);
  else statuses.set(status.characterId, status);
}
