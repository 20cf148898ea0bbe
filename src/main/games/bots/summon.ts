import { CodedError } from '#shared/codedError';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { beginSessionStart } from '../../profile/barrier';
import { botStatuses, broadcastStatus } from '../statuses';
import { BotSession } from './session';
import { allSummoned, summonedAs } from './summoned';

/** Has a companion join a game. Settles once she is in the world, and rejects if she doesn't get there. */
export async function summon(characterId: string, game: GameId = 'minecraft'): Promise<void> {
  const now = summonedAs(characterId);
  if (now && !now.isOver) {
    if (now.game === game) return now.arrived;
    throw new CodedError('IN_ANOTHER_GAME', `${GAME_NAMES[now.game]} is still running.`);
  }
  // Throws while another account's profile opens.
  beginSessionStart();
  return new BotSession(characterId, game, now?.ended).arrived;
}

/** Has a companion leave her game, or everybody. Settles when nothing of their bots is left. */
export async function stop(characterId?: string, endReason = 'user_stop'): Promise<void> {
  if (!characterId) {
    await Promise.all(allSummoned().map((companion) => companion.stop(endReason)));
    return;
  }
  await summonedAs(characterId)?.stop(endReason);
  if (summonedAs(characterId)) return;
  // Whatever went wrong has been seen by now.
  const left = botStatuses().find((status) => status.characterId === characterId);
  if (left) broadcastStatus({ kind: 'idle', characterId, game: left.game, endReason });
}
