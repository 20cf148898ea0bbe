import { GAME_NAMES } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import type { BotStatus } from '#shared/ipc/games/bots';
import { takesPart } from '../conversation/parts';
import { recordSession } from '../history/sessionRecord';
import { endsWithProfile } from '../service/endings';
import { pushTo } from '../windows/push';

/** The last word on every companion that isn't idle. */
const statuses = new Map<string, BotStatus>();

// What went wrong for one account is none of the next one's business.
endsWithProfile('what companions do in games', () => statuses.clear(), 'bots');

/** How each companion leaves the game that she is in, or on the way to. */
const leaves = new Map<string, () => void>();

/** How to end the open play session of each companion. */
const sessions = new Map<string, () => Promise<void>>();

export const botStatuses = (): BotStatus[] => [...statuses.values()];

/** Tells the page what a companion's body in a game is up to, and keeps the record of its play. */
export function broadcastStatus(status: BotStatus): void {
  const { characterId, kind, game } = status;
  pushTo('main', IpcChannel.bot.status, status);
  if (kind === 'idle') statuses.delete(characterId);
  else statuses.set(characterId, status);
  const hasEnded = kind === 'idle' || (kind === 'error' && !status.transient);
  leaves.get(characterId)?.();
  leaves.delete(characterId);
  if (!hasEnded) {
    const surroundings = async () => ({ line: whereabouts(status), tools: [], news: () => '' });
    leaves.set(characterId, takesPart(characterId, { game, surroundings }));
  }

  if (kind === 'online') openSession(status);
  else if (hasEnded) void sessions.get(characterId)?.();
}

const whereabouts = ({ kind, game }: BotStatus): string =>
  kind === 'connecting'
    ? `Connection status: you are on your way into the player's ${GAME_NAMES[game]} world, and not there yet.`
    : `Connection status: you are currently IN the player's ${GAME_NAMES[game]} world (your game session is live).`;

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
