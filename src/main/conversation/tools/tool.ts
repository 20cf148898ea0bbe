import type Anthropic from '@anthropic-ai/sdk';
import type { ToolUse } from '../../llm/types';
import type { ToolOutcome } from '../web/outcome';
import type { WebSession } from '../web/webSession';

/** The turn in which a companion uses a tool. */
export interface ToolTurn {
  characterId: string;
  signal: AbortSignal;
  /** What the companion has looked up; the same through the whole turn. */
  web: () => Promise<WebSession>;
}

/** Something that a companion can do while it answers. */
export interface ChatTool {
  definition: Anthropic.Tool;
  /** A reply that has said something is complete with it: the result needs no further answer. */
  endsTurn?: true;
  /** What it resolves to tells the model how it went. */
  run(input: ToolUse['input'], turn: ToolTurn): Promise<string | ToolOutcome>;
}
