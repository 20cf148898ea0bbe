import { newToolUseId } from '../models/adapters';
import { toolResults } from '../models/toolResults';
import type { ModelProvider } from '../models/types';
import type { Prompt } from './prompt';

/** Adds what is new around the companion, as if she had used a tool to look. */
export async function glanceAround(
  { messages, surroundings }: Prompt,
  llm: ModelProvider,
): Promise<void> {
  const seen = await surroundings?.glance?.(llm.vision);
  if (!seen) return;
  const id = newToolUseId();
  messages.push(
    { role: 'assistant', content: [{ type: 'tool_use', id, name: seen.tool, input: {} }] },
    { role: 'user', content: toolResults([[id, seen.outcome]], llm) },
  );
}
