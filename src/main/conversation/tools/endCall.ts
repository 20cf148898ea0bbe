import type { ToolUse } from '../../models/types';
import { errorName } from '../../service/log';
import {
  NEXT_TIME_FIELD,
  NEXT_TIME_FOR_PLAYER_FIELD,
  NEXT_TIME_GAME_FIELD,
  NEXT_TIME_GOODBYE,
  NEXT_TIME_SPOKEN,
} from '../../talk/nextTime';
import { noteCompanionGoodbye, type SavedPlan } from '../goodbyes';
import { keepInMemory } from '../memory';
import { nextStepMemoryLine, normalizeNextStep, parsePlanGame } from '../nextStep/planLine';
import { normalizePlayerLine } from '../nextStep/playerLine';
import { chatLog } from '../turns';
import type { ChatTool } from './tool';

const field = (description: string) => ({ type: 'string', description });

/** Lets a companion hang up; `onEnd` hears of it. */
export const endCall = (onEnd: () => void): ChatTool => ({
  definition: {
    name: 'end_call',
    description: [
      'Hang up the live voice call with the player. Use it when the conversation is clearly over or the player asks you to hang up. Say a short goodbye in the same turn; it is spoken aloud before the call ends.',
      NEXT_TIME_GOODBYE,
      NEXT_TIME_SPOKEN,
      'You cannot start calls, only end them; after hanging up you can still be reached in text chat.',
    ].join(' '),
    input_schema: {
      type: 'object',
      properties: {
        next_time: field(NEXT_TIME_FIELD),
        next_time_for_player: field(NEXT_TIME_FOR_PLAYER_FIELD),
        next_time_game: field(NEXT_TIME_GAME_FIELD),
      },
    },
  },
  endsTurn: true,

  async run(input, { characterId }) {
    noteCompanionGoodbye(characterId, 'call', await honorNextStep(characterId, input));
    onEnd();
    return 'You are hanging up the call — it ends right after this turn. If you have not said goodbye yet, say it now (it is still spoken aloud). The player can still reach you in text chat afterward.';
  },
});

/** Notes down what a goodbye leaves for next time; null when that is nothing. */
async function honorNextStep(
  characterId: string,
  input: ToolUse['input'],
): Promise<SavedPlan | null> {
  const step = normalizeNextStep(input.next_time);
  if (!step) return null;
  const game = parsePlanGame(input.next_time_game);
  await keepInMemory(characterId, nextStepMemoryLine(step, game)).catch((error) =>
    chatLog.warn(`a plan could not be saved: ${errorName(error)}`),
  );
  return { line: normalizePlayerLine(input.next_time_for_player), game };
}
