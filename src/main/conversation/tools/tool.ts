import type Anthropic from '@anthropic-ai/sdk';
import type { VisionFlag } from '#shared/models';
import type { ToolOutcome } from '../../models/toolOutcome';
import type { ToolUse } from '../../models/types';
import type { WebSession } from '../../web/webSession';

/** The turn in which a companion uses a tool. */
export interface ToolTurn {
  characterId: string;
  signal: AbortSignal;
  /** Whether the model can see pictures. */
  vision: VisionFlag;
  /** What the companion has looked up; the same through the whole turn. */
  web: () => Promise<WebSession>;
  /** The model ran into its limit while it wrote the input, whose end may be missing. */
  isCutOff?: boolean;
}

/** Something that a companion can do while it answers. */
export interface ChatTool {
  definition: Anthropic.Tool;
  /** A reply that has said something is complete with it: the result needs no further answer. */
  endsTurn?: true;
  /** What a reply that uses it may need. */
  maxTokens?: number;
  /** What it resolves to tells the model how it went. */
  run(input: ToolUse['input'], turn: ToolTurn): Promise<string | ToolOutcome>;
}
