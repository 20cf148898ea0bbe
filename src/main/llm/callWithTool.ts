import type Anthropic from '@anthropic-ai/sdk';
import { CHAT_TIMEOUT_MS } from '../models/deadline';
import type { ModelMessage } from '../models/types';
import { buildLlmProvider } from './provider';

interface Prompt {
  system: string;
  content: ModelMessage['content'];
  maxTokens: number;
}

/** Returns what the user's model passes to this tool, or `undefined` if it doesn't call it. */
export async function callWithTool(
  tool: Anthropic.Tool,
  { system, content, maxTokens }: Prompt,
): Promise<Record<string, unknown> | undefined> {
  const model = await buildLlmProvider();
  const { toolUses } = await model.call({
    system,
    messages: [{ role: 'user', content }],
    tools: [tool],
    toolChoice: { type: 'tool', name: tool.name },
    maxTokens,
    timeoutMs: CHAT_TIMEOUT_MS,
  });
  return toolUses[0]?.input;
}
