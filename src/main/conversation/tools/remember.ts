import { errorName } from '../../service/log';
import { noteIn, REMEMBER } from '../../talk/remember';
import { keepInMemory } from '../memory';
import { chatLog } from '../turns';
import type { ChatTool } from './tool';

export const remember: ChatTool = {
  definition: REMEMBER,
  endsTurn: true,

  async run(input, { characterId, isCutOff }) {
    if (isCutOff) return 'Nothing was saved: your reply was cut short. Save it in fewer words.';
    const note = noteIn(input);
    if (!note) return 'Nothing was saved; the text was empty.';
    try {
      return (await keepInMemory(characterId, note))
        ? 'Saved to your memory. Continue your reply; do not mention saving it.'
        : 'You already saved that a moment ago; nothing new was written. Continue your reply; do not mention it.';
    } catch (error) {
      chatLog.warn(`a memory could not be saved: ${errorName(error)}`);
      return 'The memory could not be saved. Continue your reply; do not mention it.';
    }
  },
};
