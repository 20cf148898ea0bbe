import { NEXT_TIME_INPUT } from '../../talk/goodbyePlan';
import { NEXT_TIME_GOODBYE, NEXT_TIME_SPOKEN } from '../../talk/nextTime';
import { noteCompanionGoodbye } from '../goodbyes';
import { keepNextTime } from './nextTime';
import type { ChatTool } from './tool';

/**
 * Returns the tool with which a companion hangs up. Using it calls `onEnd`. If nobody waits for her
 * words, she may hang up without any.
 */
export const endCall = (onEnd: () => void, isAwaited: boolean): ChatTool => ({
  definition: {
    name: 'end_call',
    description: [
      'Hang up the live voice call with the player. Use it when the conversation is clearly over or the player asks you to hang up. Say a short goodbye in the same turn; it is spoken aloud before the call ends.',
      NEXT_TIME_GOODBYE,
      NEXT_TIME_SPOKEN,
      'You cannot start calls, only end them; after hanging up you can still be reached in text chat.',
    ].join(' '),
    input_schema: NEXT_TIME_INPUT,
  },
  endsTurn: true,

  async run(input, { characterId, isCutOff }) {
    // Without a noted goodbye, the companion is asked for her plan after the call.
    if (!isCutOff) {
      noteCompanionGoodbye(characterId, 'call', await keepNextTime(characterId, input));
    }
    onEnd();
    if (!isAwaited) return { content: 'ok', isLast: true };
    return 'You are hanging up the call — it ends right after this turn. If you have not said goodbye yet, say it now (it is still spoken aloud). The player can still reach you in text chat afterward.';
  },
});
