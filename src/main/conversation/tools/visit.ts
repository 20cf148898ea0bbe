import type { ChatTool } from './tool';

export const visit: ChatTool = {
  definition: {
    name: 'visit',
    description:
      'Read a web page as plain text. Pass the letter of a search result (for example "b"), or a full URL that the player wrote or that stands in a result or on a page you have read. Long pages come in numbered parts; pass page: 2 to read the next one.',
    input_schema: {
      type: 'object',
      properties: {
        ref: { type: 'string', minLength: 1 },
        page: { type: 'integer', minimum: 1 },
      },
      required: ['ref'],
    },
  },

  run: async ({ ref, page }, { web, signal }) =>
    (await web()).visit(String(ref ?? ''), page, signal),
};
