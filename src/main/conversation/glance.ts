import { newToolUseId } from '../models/adapters';
import { toolResults } from '../models/toolResults';
import type { ModelProvider } from '../models/types';
import type { Prompt } from './prompt';

/** Has her see what is new around her, as if she had looked. */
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
