import { createHash, randomUUID } from 'node:crypto';
import { isRecord, parseObjectText } from '#shared/json';
import { blockedReply } from './refusal';
import { withoutThoughts } from './thoughts';
import type {
  AnyBlock,
  ContentBlock,
  ModelMessage,
  ModelRequest,
  ModelResult,
  ToolDefinition,
  ToolUse,
} from './types';

// Helpers for providers that don't speak the Messages API.

/** OpenAI refuses ids of more than 40 characters. */
export const newToolUseId = () => `toolu_${randomUUID().replaceAll('-', '')}`;

/** Returns a function that changes the ids of a message's tool calls. */
const renameCalls =
  (toId: (id: string) => string) =>
  ({ role, content }: ModelMessage): ModelMessage => ({
    role,
    content:
      typeof content === 'string'
        ? content
        : content.map((block) => {
            if (block.type === 'tool_use') return { ...block, id: toId(block.id) };
            if (block.type !== 'tool_result') return block;
            return { ...block, tool_use_id: toId(block.tool_use_id) };
          }),
  });

/** Returns a message with ids of tool calls that Claude accepts. Kimi writes "functions.look:0". */
export const withPlainIds = renameCalls((id) => id.replace(/[^\w-]/g, '_'));

/** Returns a message with ids of tool calls that Mistral's models accept: nine letters or digits. */
export const withShortIds = renameCalls((id) =>
  /^[a-z\d]{9}$/i.test(id) ? id : createHash('sha256').update(id).digest('hex').slice(0, 9),
);

export const flattenSystem = (system: ModelRequest['system'] = ''): string =>
  typeof system === 'string' ? system : textsOf(system).join('\n\n');

export const contentBlocks = ({ content }: ModelMessage): ContentBlock[] =>
  typeof content === 'string' ? [{ type: 'text', text: content }] : content;

export const textsOf = (blocks: AnyBlock[]): string[] =>
  blocks.filter((block) => block.type === 'text').map(({ text }) => text);

/** Returns images as bare base64. Only Anthropic fetches those that are given by address. */
export const imagesOf = (blocks: AnyBlock[]): { mediaType: string; data: string }[] =>
  blocks.flatMap((block) =>
    block.type === 'image' && block.source.type === 'base64'
      ? [
          {
            mediaType: block.source.media_type,
            data: block.source.data.replace(/^data:[^,]*;base64,/, ''),
          },
        ]
      : [],
  );

/** Maps the ids of tool calls to the names of the tools. */
export const toolNamesOf = (messages: ModelMessage[]): Map<string, string> =>
  new Map(
    messages
      .flatMap(contentBlocks)
      .filter((block) => block.type === 'tool_use')
      .map(({ id, name }) => [id, name]),
  );

/** Returns what a model wants back with its tool call, if this model has made the call. */
export const thoughtsOf = <T>({ thoughts }: Pick<ToolUse, 'thoughts'>, from: string) =>
  thoughts?.from === from ? (thoughts.data as T) : undefined;

/** Returns the tools that the caller runs. Only Anthropic knows those that it runs itself. */
export const ownTools = (tools: ToolDefinition[] = []) =>
  tools
    .filter((tool) => 'input_schema' in tool)
    .map(({ name, description = '', input_schema }) => ({
      name,
      description,
      parameters: input_schema,
    }));

/** Returns the tools in the format of OpenAI and Ollama. */
export const toFunctions = (tools?: ToolDefinition[]) =>
  undefinedIfEmpty(ownTools(tools).map((tool) => ({ type: 'function', function: tool })));

/** Returns `undefined` for an empty list, so that the body of a request leaves it out. */
export const undefinedIfEmpty = <T>(list: T[] = []): T[] | undefined =>
  list.length ? list : undefined;

/** Returns the system prompt for services that may ignore that a tool is forced. */
export function systemTextWithForcedTool({ system, toolChoice }: ModelRequest): string {
  const text = flattenSystem(system);
  return toolChoice
    ? `${text}\n\nYou MUST answer by calling the tool "${toolChoice.name}" exactly once. If you cannot call tools, output ONLY a single JSON object matching the tool's input schema, with no prose, no markdown fences, and nothing else.`
    : text;
}

/** Finds the input of a forced tool in a reply, whatever text surrounds it. */
function parseToolJsonFallback(text: string, tool: string) {
  const unfenced = withoutThoughts(text).replaceAll(/```(json)?/gi, '');
  const found = parseObjectText(
    unfenced.slice(unfenced.indexOf('{'), unfenced.lastIndexOf('}') + 1),
  );
  // Some models name the tool too.
  const input = found?.name === tool ? (found.arguments ?? found.parameters) : undefined;
  return isRecord(input) ? input : found;
}

const STOP_REASONS: Readonly<Record<string, string>> = {
  stop: 'end_turn',
  STOP: 'end_turn',
  length: 'max_tokens',
  MAX_TOKENS: 'max_tokens',
  tool_calls: 'tool_use',
  function_call: 'tool_use',
  // Blocked by the service, in the words of OpenAI and Gemini.
  content_filter: 'refusal',
  SAFETY: 'refusal',
  PROHIBITED_CONTENT: 'refusal',
  BLOCKLIST: 'refusal',
  RECITATION: 'refusal',
  SPII: 'refusal',
};

interface Reply {
  text: string;
  toolUses: ToolUse[];
  usage: { input?: number; output?: number; cached?: number };
  /** In the service's own words. */
  stopReason: string | null | undefined;
}

/**
 * Converts a reply for the caller. A forced tool may have been answered in plain text. Throws if the
 * service has blocked the reply.
 */
export function toModelResult({ toolChoice }: ModelRequest, reply: Reply): ModelResult {
  const stopReason = STOP_REASONS[reply.stopReason ?? ''] ?? reply.stopReason;
  if (stopReason === 'refusal') throw blockedReply();
  const input =
    toolChoice && !reply.toolUses.length
      ? parseToolJsonFallback(reply.text, toolChoice.name)
      : undefined;
  const toolUses: ToolUse[] =
    toolChoice && input
      ? [{ id: `toolu_fallback_${Date.now()}`, name: toolChoice.name, input }]
      : reply.toolUses;
  const text = input ? '' : reply.text.trim();
  return {
    content: [
      ...(text ? [{ type: 'text' as const, text }] : []),
      ...toolUses.map((use) => ({ type: 'tool_use' as const, ...use })),
    ],
    toolUses,
    text,
    usage: {
      input_tokens: reply.usage.input ?? 0,
      output_tokens: reply.usage.output ?? 0,
      cache_read_input_tokens: reply.usage.cached ?? 0,
      cache_creation_input_tokens: 0,
    },
    stopReason: stopReason || (toolUses.length ? 'tool_use' : null),
  };
}
