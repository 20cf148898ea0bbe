import { modelVision } from '#shared/models';
import {
  contentBlocks,
  imagesOf,
  systemTextWithForcedTool,
  textsOf,
  thoughtsOf,
  toFunctions,
  toModelResult,
  undefinedIfEmpty,
  withPlainIds,
  withShortIds,
} from './adapters';
import type { OpenAICompatKind } from './addresses';
import { withinDeadline } from './deadline';
import { postJson } from './http';
import { type ReasoningDetail, readReply } from './openaiReply';
import { outputLimit, thinksFirst } from './thinking';
import type { ModelMessage, ModelProvider, ModelRequest, TextBlock } from './types';

interface Settings {
  kind: OpenAICompatKind;
  apiKey: string;
  baseUrl: string;
  model: string;
}

export function createOpenAICompatProvider(settings: Settings): ModelProvider {
  const { kind, apiKey, baseUrl, model } = settings;
  const thinker = thinkerOf(kind, model);
  return {
    backend: 'local',
    kind,
    model,
    vision: modelVision(kind, model),
    streaming: true,
    async call(request) {
      const isStreamed = request.onTextDelta !== undefined;
      const reply = await withinDeadline(
        kind,
        { ...request, isStreamed },
        async (signal, rearm) => {
          const response = await postJson(
            kind,
            `${baseUrl}/chat/completions`,
            toRequestBody(kind, model, request),
            { headers: apiKey ? { authorization: `Bearer ${apiKey}` } : {}, signal, rearm },
          );
          return readReply(kind, response, request.onTextDelta);
        },
      );
      const { prompt_tokens = 0, completion_tokens = 0, total_tokens = 0 } = reply.usage ?? {};
      const [first, ...others] = reply.toolUses;
      const thoughts = reply.thoughts?.length && { from: thinker, data: reply.thoughts };
      return toModelResult(request, {
        ...reply,
        // One record holds the thoughts about all calls of a reply.
        toolUses: first && thoughts ? [{ ...first, thoughts }, ...others] : reply.toolUses,
        usage: {
          input: prompt_tokens,
          // xAI counts thoughts only in the total, but charges for them.
          output: Math.max(completion_tokens, total_tokens - prompt_tokens),
          cached: reply.usage?.prompt_tokens_details?.cached_tokens,
        },
      });
    },
  };
}

const thinkerOf = (kind: OpenAICompatKind, model: string) => `${kind} ${model}`;

/**
 * These report the usage of a streamed reply only if asked. Others always do, or refuse the option.
 */
const USAGE_ON_REQUEST: readonly OpenAICompatKind[] = ['openai', 'deepseek', 'qwen'];

/** Matches Mistral's models, also at other services. */
const MISTRAL = /mi[sx]tral|ministral|magistral|pixtral|codestral|devstral/i;

function toRequestBody(kind: OpenAICompatKind, model: string, request: ModelRequest) {
  const { messages, system, tools, toolChoice, stopSequences, maxTokens, onTextDelta } = request;
  const isClaude = kind === 'openrouter' && model.startsWith('anthropic/');
  const isMistral = kind === 'mistral' || MISTRAL.test(model);
  return {
    model,
    // OpenAI and xAI refuse `max_tokens` or `stop` for their models that think.
    ...(thinksFirst(model) && kind !== 'openrouter'
      ? { max_completion_tokens: outputLimit(model, maxTokens) }
      : { max_tokens: outputLimit(model, maxTokens), stop: undefinedIfEmpty(stopSequences) }),
    messages: toOpenAIMessages(
      isClaude ? messages.map(withPlainIds) : isMistral ? messages.map(withShortIds) : messages,
      isClaude && system && !toolChoice ? system : systemTextWithForcedTool(request),
      // OpenRouter caches a prompt for Claude only up to the `cache_control` marks in it.
      { isMarked: isClaude, isMistral, thinker: thinkerOf(kind, model) },
    ),
    tools: toFunctions(tools),
    tool_choice: toolChoice && { type: 'function', function: { name: toolChoice.name } },
    stream: onTextDelta && true,
    stream_options:
      onTextDelta && USAGE_ON_REQUEST.includes(kind) ? { include_usage: true } : undefined,
    // Keep thinking short where a model allows it, because the player is waiting.
    thinking: kind === 'deepseek' ? { type: 'disabled' } : undefined,
    enable_thinking:
      kind === 'qwen' && /^qwen3\.[5-9](?!.*thinking)/.test(model) ? false : undefined,
    reasoning_effort: effortFor(kind, model),
  };
}

/** Returns the least that a model can think, if a request has to say so. */
function effortFor(kind: OpenAICompatKind, model: string): string | undefined {
  // OpenAI refuses tools unless these models are told not to think.
  if (/^gpt-(5\.[5-9]|6)(-(sol|terra|luna|mini|nano))?(-\d{4}-.*)?$/.test(model)) return 'none';
  if (model === 'gpt-6.1-terra') return 'none';
  if (/^gpt-5(-mini|-nano)?$/.test(model)) return 'minimal';
  if (kind !== 'grok') return undefined;
  if (model === 'grok-4.3') return 'none';
  return /^grok-(4\.[4-9]|[5-9])/.test(model) ? 'low' : undefined;
}

interface Translation {
  /** Whether to keep the `cache_control` marks, up to which a provider may cache the prompt. */
  isMarked?: boolean;
  /** Mistral's models need an answer between the results of tools and the user's next words. */
  isMistral?: boolean;
  /** The provider and model, which get back their own thoughts. */
  thinker?: string;
}

export function toOpenAIMessages(
  messages: ModelMessage[],
  system: string | TextBlock[],
  { isMarked = false, isMistral = false, thinker = '' }: Translation = {},
): object[] {
  const translated = messages.flatMap((message) => {
    if (message.role !== 'user') return toAssistantMessage(message, thinker);
    const { results, said } = toUserMessages(message, isMarked);
    const isBetween = isMistral && results.length > 0 && said.length > 0;
    return [...results, ...(isBetween ? [{ role: 'assistant', content: 'ok' }] : []), ...said];
  });
  return system.length > 0 ? [{ role: 'system', content: system }, ...translated] : translated;
}

function toUserMessages(message: ModelMessage, isMarked: boolean) {
  const blocks = contentBlocks(message);
  const texts = textsOf(blocks);
  const images = imagesOf(blocks);
  const results = blocks
    .filter((block) => block.type === 'tool_result')
    .map(({ tool_use_id, content = '' }) => ({
      role: 'tool',
      tool_call_id: tool_use_id,
      content: typeof content === 'string' ? content : JSON.stringify(content),
    }));
  if (images.length || (isMarked && texts.length)) {
    const parts = [
      ...(isMarked
        ? blocks.filter(({ type }) => type === 'text')
        : texts.map((text) => ({ type: 'text', text }))),
      ...images.map(({ mediaType, data }) => ({
        type: 'image_url',
        image_url: { url: `data:${mediaType};base64,${data}` },
      })),
    ];
    return { results, said: [{ role: 'user', content: parts }] };
  }
  return { results, said: texts.length ? [{ role: 'user', content: texts.join('\n\n') }] : [] };
}

function toAssistantMessage(message: ModelMessage, thinker: string): object {
  const blocks = contentBlocks(message);
  const uses = blocks.filter((block) => block.type === 'tool_use');
  const calls = uses.map(({ id, name, input }) => ({
    id,
    type: 'function',
    function: { name, arguments: JSON.stringify(input ?? {}) },
  }));
  const thoughts = uses.flatMap((use) => thoughtsOf<ReasoningDetail[]>(use, thinker) ?? []);
  return {
    role: 'assistant',
    content: textsOf(blocks).join('') || null,
    tool_calls: undefinedIfEmpty(calls),
    reasoning_details: undefinedIfEmpty(thoughts.length ? thoughts : placeholderFor(thinker, uses)),
  };
}

/** Gemini refuses calls without thoughts, also those that it didn't make itself. */
const placeholderFor = (thinker: string, [first]: { id: string }[]): ReasoningDetail[] =>
  first && /^openrouter google\/gemini-/.test(thinker)
    ? [
        {
          type: 'reasoning.encrypted',
          id: first.id,
          data: 'skip_thought_signature_validator',
          format: 'google-gemini-v1',
          index: 0,
        },
      ]
    : [];
