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
  /** What the companion has looked up. It is shared within the turn. */
  web: () => Promise<WebSession>;
  /** The model ran into its limit while writing the input, so its end may be missing. */
  isCutOff?: boolean;
}

/** Something that a companion can do while she answers. */
export interface ChatTool {
  definition: Anthropic.Tool;
  /** If the reply has said something, it is complete after this tool. */
  endsTurn?: true;
  /** How many tokens a reply with this tool may need. */
  maxTokens?: number;
  /** Resolves to what the model is told about the outcome. */
  run(input: ToolUse['input'], turn: ToolTurn): Promise<string | ToolOutcome>;
}
