import type { GameId } from '#shared/games/names';
import type { ToolUse } from '../../models/types';
import { errorName } from '../../service/log';
import {
  NEXT_TIME_FIELD,
  NEXT_TIME_FOR_PLAYER_FIELD,
  NEXT_TIME_GAME_FIELD,
} from '../../talk/nextTime';
import type { SavedPlan } from '../goodbyes';
import { keepInMemory } from '../memory';
import { nextStepMemoryLine, normalizeNextStep, parsePlanGame } from '../nextStep/planLine';
import { normalizePlayerLine } from '../nextStep/playerLine';
import { chatLog } from '../turns';
import type { ChatTool } from './tool';

const field = (description: string) => ({ type: 'string', description });

/** What a tool takes that ends a session: what she wants to pick up next time. */
export const NEXT_TIME_INPUT: ChatTool['definition']['input_schema'] = {
  type: 'object',
  properties: {
    next_time: field(NEXT_TIME_FIELD),
    next_time_for_player: field(NEXT_TIME_FOR_PLAYER_FIELD),
    next_time_game: field(NEXT_TIME_GAME_FIELD),
  },
};

/** Notes down what a goodbye leaves for next time; null when that is nothing. */
export async function keepNextTime(
  characterId: string,
  input: ToolUse['input'],
  playing: GameId | null = null,
): Promise<SavedPlan | null> {
  const step = normalizeNextStep(input.next_time);
  if (!step) return null;
  const game = parsePlanGame(input.next_time_game) ?? playing;
  await keepInMemory(characterId, nextStepMemoryLine(step, game)).catch((error) =>
    chatLog.warn(`a plan could not be saved: ${errorName(error)}`),
  );
  return { line: normalizePlayerLine(input.next_time_for_player), game };
}
