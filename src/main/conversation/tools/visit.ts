import type { ChatTool } from './tool';

export const visit: ChatTool = {
  definition: {
    name: 'visit',
    description:
      'Read a web page as plain text, one page of text at a time. Pass the letter of a search result (for example "b"), or a full URL that the player wrote or that stands in a result or on a page you have read. Long pages are split into numbered parts; pass page: 2 to read the next part. Read only what you need.',
    input_schema: {
      type: 'object',
      properties: {
        ref: {
          type: 'string',
          minLength: 1,
          description: 'A result letter from search() (like "a"), or a full URL.',
        },
        page: {
          type: 'integer',
          minimum: 1,
          description: 'Which part of a long page to read. Defaults to 1.',
        },
      },
      required: ['ref'],
    },
  },

  run: async ({ ref, page }, { web, signal }) =>
    (await web()).visit(String(ref ?? ''), page, signal),
};
