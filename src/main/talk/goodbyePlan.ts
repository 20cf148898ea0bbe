import type Anthropic from '@anthropic-ai/sdk';
import type { GameId } from '#shared/games/names';
import { NEXT_TIME_FIELD, NEXT_TIME_FOR_PLAYER_FIELD, NEXT_TIME_GAME_FIELD } from './nextTime';
import { nextStepMemoryLine, normalizeNextStep, parsePlanGame } from './planLine';
import { normalizePlayerLine } from './playerLine';
import { saysNothing } from './saysNothing';

const field = (description: string) => ({ type: 'string', description });

/** The input of a tool that ends a session: what the companion wants to pick up next time. */
export const NEXT_TIME_INPUT = {
  type: 'object',
  properties: {
    next_time: field(NEXT_TIME_FIELD),
    next_time_for_player: field(NEXT_TIME_FOR_PLAYER_FIELD),
    next_time_game: field(NEXT_TIME_GAME_FIELD),
  },
} satisfies Anthropic.Tool['input_schema'];

export interface GoodbyePlan {
  /** For the companion's memory. */
  note: string;
  /** For the player to read. */
  line: string | null;
  game: GameId | 'none' | null;
}

/**
 * Returns the plan in a goodbye, or `null` if there is none. `playing` is the game that it ends.
 */
export function goodbyePlanIn(
  input: Record<string, unknown>,
  playing: GameId | null = null,
): GoodbyePlan | null {
  const step = normalizeNextStep(input.next_time);
  if (!step || saysNothing(step)) return null;
  const game = parsePlanGame(input.next_time_game) ?? playing;
  const line = normalizePlayerLine(input.next_time_for_player);
  return {
    note: nextStepMemoryLine(step, game),
    line: line && saysNothing(line) ? null : line,
    game,
  };
}
