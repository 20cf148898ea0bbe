import { GAME_NAMES } from '#shared/games/names';
import { noteCompanionGoodbye } from '../../conversation/goodbyes';
import { keepNextTime } from '../../conversation/tools/nextTime';
import type { ChatTool } from '../../conversation/tools/tool';
import { NEXT_TIME_INPUT } from '../../talk/goodbyePlan';
import { NEXT_TIME_GOODBYE, NEXT_TIME_SPOKEN } from '../../talk/nextTime';
import type { Summoned } from './summoned';

/** The tool with which a companion on a call or in the chat leaves her game. */
export const quitGame = (bot: Summoned): ChatTool => ({
  definition: {
    name: 'quit_game',
    description: [
      `Leave the ${GAME_NAMES[bot.game]} world and log off, ending your current play session. ONLY call this if the player asks you to stop playing, leave, or log off, and not just to pause. Say goodbye in the same turn before calling it.`,
      NEXT_TIME_GOODBYE,
      NEXT_TIME_SPOKEN,
      'A call that you are on goes on, and you can still be reached here in chat afterward.',
    ].join(' '),
    input_schema: NEXT_TIME_INPUT,
  },
  endsTurn: true,

  async run(input, { characterId }) {
    const plan = await keepNextTime(characterId, input, bot.game);
    if (bot.isThere) noteCompanionGoodbye(characterId, 'game', plan);
    void bot.stop('companion_quit');
    return `You have left the ${GAME_NAMES[bot.game]} world and logged off. You are back in chat only now — say a short goodbye if you have not already. Do not claim you are still in the game.`;
  },
});
