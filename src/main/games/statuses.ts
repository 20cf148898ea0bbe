import { IpcChannel } from '#shared/ipc/contract';
import type { BotStatus } from '#shared/ipc/games/bots';
import { onProfileEnd } from '../service/endings';
import { pushTo } from '../windows/push';

/** The last word on every companion that isn't idle. */
const statuses = new Map<string, BotStatus>();

// What went wrong for one account is none of the next one's business.
onProfileEnd('what companions do in games', () => statuses.clear(), 'bots');

export const botStatuses = (): BotStatus[] => [...statuses.values()];

/** Tells the page what a companion's body in a game is up to. */
export function broadcastStatus(status: BotStatus): void {
  pushTo('main', IpcChannel.bot.status, status);
  if (status.kind === 'idle') statuses.delete(status.characterId);
  else statuses.set(status.characterId, status);
}
