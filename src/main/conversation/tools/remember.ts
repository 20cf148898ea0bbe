import { errorName } from '../../service/log';
import { keepInMemory } from '../memory';
import { chatLog } from '../turns';
import type { ChatTool } from './tool';

export const remember: ChatTool = {
  definition: {
    name: 'remember',
    description: [
      'Save one line to your long-term memory. It stays as you wrote it, while of older talk you only keep a summary.',
      'Write one short line about one thing, in your own voice, keeping specifics like names and dates.',
      'It is private, so do not tell the player that you are saving it, unless they asked you to remember something. Asked whether you keep notes, say yes.',
      'Your text output is what you SAY to the player: never write the memory, a note, or a plan there.',
    ].join(' '),
    input_schema: {
      type: 'object',
      properties: { text: { type: 'string' } },
      required: ['text'],
    },
  },
  endsTurn: true,

  async run(input, { characterId }) {
    // Small models at times call the field something else, and would never hear that it failed.
    const text = [input.text, ...Object.values(input)].find((value) => typeof value === 'string');
    const note = text?.trim();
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
