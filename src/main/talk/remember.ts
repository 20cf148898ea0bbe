import type Anthropic from '@anthropic-ai/sdk';

export const REMEMBER: Anthropic.Tool = {
  name: 'remember',
  description: [
    'Save one short line about one thing to your long-term memory, in your own voice, with specifics like names and dates. It stays as you wrote it, while of older talk you only keep a summary.',
    'Do not tell the player that you are saving it, unless they asked you to remember something. Asked whether you keep notes, say yes.',
    'Your text output is what you SAY to the player: never write the memory, a note, or a plan there.',
  ].join(' '),
  input_schema: {
    type: 'object',
    properties: { text: { type: 'string' } },
    required: ['text'],
  },
};

/** Finds the note in the input of the tool. Small models sometimes rename the field. */
export const noteIn = (input: Record<string, unknown>): string | undefined =>
  [input.text, ...Object.values(input)].find((value) => typeof value === 'string')?.trim();
