import type Anthropic from '@anthropic-ai/sdk';
import type { ToolUse } from '../../llm/types';

/** Something that a companion can do while it answers. */
export interface ChatTool {
  definition: Anthropic.Tool;
  /** A reply that has said something is complete with it: the result needs no further answer. */
  endsTurn?: true;
  /** What it resolves to tells the model how it went. */
  run(input: ToolUse['input'], characterId: string): Promise<string>;
}
