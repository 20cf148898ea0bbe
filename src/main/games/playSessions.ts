import { GAME_NAMES } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import type { BotStatus } from '#shared/ipc/games/bots';
import { noteSummoned } from '../companions/summoned';
import { recordSession } from '../history/sessionRecord';
import { endsWithProfile } from '../service/endings';
import { pushTo } from '../windows/push';

/** The last word on every companion that isn't idle. */
const statuses = new Map<string, BotStatus>();

/** How to end the open play session of each companion. */
const sessions = new Map<string, () => Promise<void>>();

export const botStatuses = (): BotStatus[] => [...statuses.values()];

/** Tells the page what a companion's body in a game is up to, and keeps the record of its play. */
export function broadcastStatus(status: BotStatus): void {
  const { characterId, kind } = status;
  pushTo('main', IpcChannel.bot.status, status);
  if (kind === 'idle') statuses.delete(characterId);
  else statuses.set(characterId, status);
  const hasEnded = kind === 'idle' || (kind === 'error' && !status.transient);
  noteSummoned(characterId, !hasEnded);

  if (kind === 'online') openSession(status);
  else if (hasEnded) void sessions.get(characterId)?.();
}

function openSession({ characterId, game }: BotStatus): void {
  if (sessions.has(characterId)) return;
  const startedAt = Date.now();
  const end = async () => {
    if (!sessions.delete(characterId)) return;
    leaveProfile();
    const durationMs = Date.now() - startedAt;
    await recordSession(characterId, { kind: 'play', game, durationMs }, GAME_NAMES[game]);
  };
  // A body that is slow to leave must not put its record into the next account's profile.
  const leaveProfile = endsWithProfile('play session', end);
  sessions.set(characterId, end);
}
