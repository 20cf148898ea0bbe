import type Anthropic from '@anthropic-ai/sdk';
import type { ContentBlock } from '../../models/types';
import { SEARCH } from '../../web/tools';
import type { ChatTool } from './tool';

export const search: ChatTool = {
  definition: SEARCH,

  run: async ({ query }, { web, signal }) => (await web()).search(String(query ?? ''), signal),
};

/** Replaces `search` if the model's own service searches and reads the web. */
export const SERVER_WEB_SEARCH_TOOL: Anthropic.WebSearchTool20250305 = {
  type: 'web_search_20250305',
  name: 'web_search',
  max_uses: 3,
};

/** Returns the addresses that the service's own search has found. */
export const addressesFound = (content: readonly ContentBlock[]): string =>
  content
    .flatMap((block) => {
      const hits = block.type === 'web_search_tool_result' ? block.content : [];
      return Array.isArray(hits) ? hits.map(({ url }) => url) : [];
    })
    .join('\n');
