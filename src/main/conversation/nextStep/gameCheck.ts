import type { SessionDigest } from '#shared/games/botMessages';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { type CheckOutcome, type EndedSession, startPlayerEndNextStep } from './check';

const MIN_PLAYER_LINES = 2;

export interface EndedGame {
  characterId: string;
  game: GameId;
  durationMs: number;
  /** What was said in the game, as far as it is known. */
  digest?: SessionDigest;
}

/** Asks the model what a game left open. */
export const checkGame = (
  { characterId, game, durationMs, digest }: EndedGame,
  rest: Pick<EndedSession, 'source' | 'eventProps'> = {},
  options?: { yieldAlways?: boolean },
): Promise<CheckOutcome> =>
  startPlayerEndNextStep(
    {
      characterId,
      surface: 'game',
      game,
      activity: `playing ${GAME_NAMES[game]} with the player`,
      durationMs,
      lines: digest?.lines ?? [],
      playerLines: digest?.playerLines ?? 0,
      minPlayerLines: MIN_PLAYER_LINES,
      ...rest,
    },
    options,
  );
