import type Anthropic from '@anthropic-ai/sdk';
import { CHAT_TIMEOUT_MS } from '../models/deadline';
import type { ModelMessage } from '../models/types';
import { buildLlmProvider } from './provider';

interface Question {
  system: string;
  content: ModelMessage['content'];
  maxTokens: number;
}

/** What the user's model answers in the form of this tool; undefined where it didn't. */
export async function callWithTool(
  tool: Anthropic.Tool,
  { system, content, maxTokens }: Question,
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
