import type Anthropic from '@anthropic-ai/sdk';

// The descriptions of the web tools, for the companion's model.

export const SEARCH: Anthropic.Tool = {
  name: 'search',
  description: [
    'Search the web. Returns lettered results (a, b, c...), each with a title and a short snippet. Snippets can be stale: for anything recent, read the page with visit().',
    'Name the game in the query ("valorant vandal damage"): known game wikis are searched directly.',
  ].join(' '),
  input_schema: {
    type: 'object',
    properties: { query: { type: 'string', minLength: 1 } },
    required: ['query'],
  },
};

const visitWith = (ref: string): Anthropic.Tool => ({
  name: 'visit',
  description: `Read a web page as plain text. Pass ${ref} that the player wrote or that stands in a result or on a page you have read. Long pages come in parts: page 2 is the next one.`,
  input_schema: {
    type: 'object',
    properties: {
      ref: { type: 'string', minLength: 1 },
      page: { type: 'integer', minimum: 1 },
    },
    required: ['ref'],
  },
});

export const VISIT = visitWith('the letter of a search result ("b"), or a full URL');

/** For models that search with their own service: its results have no letters. */
export const VISIT_BY_URL = visitWith('a full URL');
