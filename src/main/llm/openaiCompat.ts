import { createParser } from 'eventsource-parser';
import { isRecord, parseObjectText } from '#shared/json';
import { modelVision } from '#shared/models';
import {
  contentBlocks,
  imagesOf,
  newToolUseId,
  orAbsent,
  systemTextWithForcedTool,
  textsOf,
  toFunctions,
  toModelResult,
} from './adapters';
import type { OpenAICompatKind } from './catalogue';
import { withinDeadline } from './deadline';
import { postJson } from './http';
import { outputLimit, thinksFirst } from './thinking';
import type { ModelMessage, ModelProvider, ModelRequest, ToolUse } from './types';

interface ToolCall {
  id?: string;
  function?: { name?: string; arguments?: unknown };
}

interface Message {
  content?: unknown;
  tool_calls?: (ToolCall & { index?: number })[];
}

interface Usage {
  prompt_tokens?: number;
  completion_tokens?: number;
  prompt_tokens_details?: { cached_tokens?: number };
}

/** A piece of a streamed reply, which has a `delta`, or a whole reply, which has a `message`. */
interface Completion {
  choices?: { delta?: Message; message?: Message; finish_reason?: string | null }[];
  usage?: Usage;
  error?: { message?: string; code?: string | number };
}

interface Reply {
  text: string;
  toolCalls: Record<number, ToolCall>;
  finishReason?: string;
  usage?: Usage;
  ended: boolean;
}

interface Settings {
  kind: OpenAICompatKind;
  apiKey: string;
  baseUrl: string;
  model: string;
}

export function createOpenAICompatProvider(settings: Settings): ModelProvider {
  const { kind, apiKey, baseUrl, model } = settings;
  return {
    backend: 'local',
    kind,
    model,
    vision: modelVision(kind, model),
    streaming: true,
    async call(request) {
      const reply = await withinDeadline(kind, request, async (signal, rearm) => {
        const response = await postJson(
          kind,
          `${baseUrl}/chat/completions`,
          toRequestBody(kind, model, request),
          { headers: apiKey ? { authorization: `Bearer ${apiKey}` } : {}, signal },
        );
        return readReply(kind, response, request.onTextDelta, rearm);
      });
      return toModelResult(request, {
        text: reply.text,
        toolUses: Object.values(reply.toolCalls).map(toToolUse),
        usage: {
          input: reply.usage?.prompt_tokens,
          output: reply.usage?.completion_tokens,
          cached: reply.usage?.prompt_tokens_details?.cached_tokens,
        },
        stopReason: reply.finishReason,
      });
    },
  };
}

function toRequestBody(kind: OpenAICompatKind, model: string, request: ModelRequest) {
  const { messages, tools, toolChoice, stopSequences, maxTokens, onTextDelta } = request;
  return {
    model,
    // OpenAI and xAI refuse `max_tokens` or `stop` for their models that think.
    ...(thinksFirst(model)
      ? { max_completion_tokens: outputLimit(model, maxTokens) }
      : { max_tokens: maxTokens, stop: orAbsent(stopSequences) }),
    messages: toOpenAIMessages(messages, systemTextWithForcedTool(request)),
    tools: toFunctions(tools),
    tool_choice: toolChoice && { type: 'function', function: { name: toolChoice.name } },
    stream: onTextDelta && true,
    // No long thoughts where a model can do without: the player waits.
    thinking: kind === 'deepseek' ? { type: 'disabled' } : undefined,
    reasoning_effort: /^gpt-5(-mini|-nano)?$/.test(model) ? 'minimal' : undefined,
  };
}

export function toOpenAIMessages(messages: ModelMessage[], system: string): object[] {
  const translated = messages.flatMap((message) =>
    message.role === 'user' ? toUserMessages(message) : toAssistantMessage(message),
  );
  return system ? [{ role: 'system', content: system }, ...translated] : translated;
}

function toUserMessages(message: ModelMessage): object[] {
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
  if (images.length) {
    const parts = [
      ...texts.map((text) => ({ type: 'text', text })),
      ...images.map(({ mediaType, data }) => ({
        type: 'image_url',
        image_url: { url: `data:${mediaType};base64,${data}` },
      })),
    ];
    return [...results, { role: 'user', content: parts }];
  }
  return texts.length ? [...results, { role: 'user', content: texts.join('\n\n') }] : results;
}

function toAssistantMessage(message: ModelMessage): object {
  const blocks = contentBlocks(message);
  const calls = blocks
    .filter((block) => block.type === 'tool_use')
    .map(({ id, name, input }) => ({
      id,
      type: 'function',
      function: { name, arguments: JSON.stringify(input ?? {}) },
    }));
  return {
    role: 'assistant',
    content: textsOf(blocks).join('') || null,
    tool_calls: orAbsent(calls),
  };
}

async function readReply(
  kind: string,
  response: Response,
  onTextDelta: ModelRequest['onTextDelta'],
  rearm: () => void,
): Promise<Reply> {
  const reply: Reply = { text: '', toolCalls: {}, ended: false };
  for await (const event of eventsOf(response, rearm)) {
    if (event === '[DONE]') reply.ended = true;
    const text = addToReply(reply, kind, parseObjectText(event) ?? {});
    if (text) await onTextDelta?.(text);
  }
  if (!reply.ended) throw new Error(`${kind} broke off its reply before the end`);
  return reply;
}

/** A streamed reply's events as they arrive; a whole reply as one. */
async function* eventsOf(response: Response, rearm: () => void): AsyncGenerator<string> {
  // Some services answer whole although they were asked for a stream.
  if (!response.body || response.headers.get('content-type')?.includes('application/json')) {
    yield await response.text();
    return;
  }
  const events: string[] = [];
  const parser = createParser({ onEvent: ({ data }) => events.push(data) });
  for await (const text of response.body.pipeThrough(new TextDecoderStream())) {
    rearm();
    parser.feed(text);
    yield* events.splice(0);
  }
}

/** Gives the text that the event brought. */
function addToReply(reply: Reply, kind: string, { choices, usage, error }: Completion): string {
  if (error) throw new Error(`${kind} API ${error.code ?? 'error'}: ${error.message}`);
  if (usage) reply.usage = usage;
  const { delta, message, finish_reason } = choices?.[0] ?? {};
  if (finish_reason) reply.finishReason = finish_reason;
  if (finish_reason || message) reply.ended = true;

  const { content, tool_calls } = delta ?? message ?? {};
  for (const [position, { index = position, id, function: part }] of (tool_calls ?? []).entries()) {
    const known = reply.toolCalls[index];
    reply.toolCalls[index] = {
      id: id || known?.id,
      function: {
        name: known?.function?.name || part?.name,
        arguments: joinArguments(known?.function?.arguments, part?.arguments),
      },
    };
  }
  if (typeof content !== 'string') return '';
  reply.text += content;
  return content;
}

/** Arguments arrive as pieces of JSON; some services send them as an object. */
const joinArguments = (known: unknown = '', more: unknown = ''): unknown =>
  typeof known === 'string' && typeof more === 'string' ? known + more : more || known;

const toToolUse = ({ id, function: called }: ToolCall): ToolUse => ({
  id: id || newToolUseId(),
  name: called?.name ?? '',
  input: toInput(called?.arguments),
});

/** A text that is no object is handed on raw. */
function toInput(given: unknown): Record<string, unknown> {
  if (typeof given === 'string' && given) return parseObjectText(given) ?? { _raw: given };
  return isRecord(given) ? given : {};
}
