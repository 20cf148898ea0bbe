import { errorName } from '../../service/log';
import { keepInMemory } from '../memory';
import { chatLog } from '../turns';
import type { ChatTool } from './tool';

export const remember: ChatTool = {
  definition: {
    name: 'remember',
    description: [
      'Save one line to your long-term memory. Only what you save here carries over: next session you will not have this conversation, just your memory. It loads at the start of every future session, in chat and in the game.',
      'If you would want to know it next week, save it now, in the same turn they say it, even when they only mention it on the way to something else.',
      'That covers facts about the player and their life (people and pets by name, where they live, their work or school, an upcoming event and its date), what they like and dislike, lasting rules for how you act with them, and plans or promises the two of you agreed on.',
      'When they are saying goodbye and a plan from this conversation is not saved yet, save it then. Things that only matter right now, and things your memory already has, need no line.',
      'Write one short line about one thing, in your own voice, keeping specifics like names and dates. It is private: the player never sees it, so do not tell them you are saving it, just carry on the conversation.',
      'Your text output is what you SAY to the player: never write the memory, a note, or a plan there.',
    ].join(' '),
    input_schema: {
      type: 'object',
      properties: {
        text: { type: 'string', description: 'The line to write to memory, in your own voice.' },
      },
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
