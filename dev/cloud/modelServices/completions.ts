import { randomUUID } from 'node:crypto';
import { setTimeout as sleep } from 'node:timers/promises';
import { breakOff, dataStream, type Line, wordsOf } from '../messages';
import type { CloudRequest } from '../script';
import { hasNoRoom, type ModelService, ONLY_THOUGHTS } from './modelService';

interface ToolCall {
  id: string;
  type: 'function';
  function: { name: string; arguments: string };
}

export interface Message {
  role: 'system' | 'user' | 'assistant' | 'tool';
  content: unknown;
  tool_calls?: ToolCall[];
  tool_call_id?: string;
  reasoning_content?: string;
  reasoning_details?: { type: string; id?: string; data?: string }[];
}

export interface CompletionsRequest {
  model: string;
  messages: Message[];
  tools?: object[];
  max_tokens?: number;
  max_completion_tokens?: number;
  stop?: string[];
  stream?: boolean;
  stream_options?: { include_usage?: boolean };
  reasoning_effort?: string;
  thinking?: { type: string };
  enable_thinking?: boolean;
}

export interface Refusal {
  status?: number;
  message: string;
  code?: string;
  param?: string;
}

/** The rules of one service that offers OpenAI's chat completions. */
export interface CompletionsRules {
  models: readonly string[];
  /** Whether the model thinks before it answers this request. */
  thinks(request: CompletionsRequest): boolean;
  refuse?(request: CompletionsRequest): Refusal | undefined;
  /** Adds what the service wants back with the results of these tool calls. */
  thoughts?(request: CompletionsRequest, calls: ToolCall[]): Partial<Message>;
  errorBody?(refusal: Refusal): object;
}

const openaiError = ({ message, code = null, param = null }: Partial<Record<string, unknown>>) => ({
  error: { message, type: 'invalid_request_error', param, code },
});

export function completionsService(rules: CompletionsRules): ModelService {
  const refuse = ({ status = 400, ...refusal }: Refusal) =>
    Response.json((rules.errorBody ?? openaiError)(refusal), { status });
  return ({ path, headers, body }: CloudRequest) => {
    if (!headers.authorization?.startsWith('Bearer ')) {
      return refuse({
        status: 401,
        message: 'Incorrect API key provided.',
        code: 'invalid_api_key',
      });
    }
    if (path.endsWith('/models')) {
      return Response.json({ object: 'list', data: rules.models.map((id) => ({ id })) });
    }
    const request = body as CompletionsRequest;
    const refusal =
      unknownModel(rules.models, request.model) ?? brokenOrder(request) ?? rules.refuse?.(request);
    if (refusal) return refuse(refusal);
    const limit = request.max_completion_tokens ?? request.max_tokens;
    return rules.thinks(request) && hasNoRoom(limit)
      ? completion(request, ONLY_THOUGHTS, rules)
      : (line, hangUp) => completion(request, line, rules, hangUp);
  };
}

export const unknownModel = (models: readonly string[], model: string): Refusal | undefined =>
  models.includes(model)
    ? undefined
    : {
        status: 404,
        message: `The model \`${model}\` does not exist or you do not have access to it.`,
        code: 'model_not_found',
      };

/** Every tool call must be answered at once, and nothing else. */
function brokenOrder({ messages, tools }: CompletionsRequest): Refusal | undefined {
  if (tools?.length === 0) return { message: "[] is too short - 'tools'" };
  let open: string[] = [];
  for (const { role, tool_call_id = '', tool_calls = [] } of messages) {
    if (role === 'tool' && !open.includes(tool_call_id)) {
      return {
        message:
          "Invalid parameter: messages with role 'tool' must be a response to a preceeding message with 'tool_calls'.",
      };
    }
    open = open.filter((id) => id !== tool_call_id);
    if (role !== 'tool' && open.length) break;
    open.push(...tool_calls.map(({ id }) => id));
  }
  return open.length
    ? {
        message:
          "An assistant message with 'tool_calls' must be followed by tool messages responding to each 'tool_call_id'.",
      }
    : undefined;
}

function callId(model: string, tool: string, index: number): string {
  if (/kimi/.test(model)) return `functions.${tool}:${index}`;
  const id = randomUUID();
  return /mistral/.test(model) ? id.replaceAll('-', '').slice(0, 9) : `call_${id.slice(0, 24)}`;
}

function completion(
  request: CompletionsRequest,
  { text, tools = [], isCut, isBlocked, chunkMs, breakAfter }: Line,
  { thoughts }: CompletionsRules,
  hangUp = () => {},
): Response {
  const calls = tools.map(({ name, input }, index) => ({
    id: callId(request.model, name, index),
    type: 'function' as const,
    function: { name, arguments: JSON.stringify(input) },
  }));
  const extras = calls.length ? thoughts?.(request, calls) : undefined;
  const ending = isBlocked ? 'content_filter' : isCut ? 'length' : 'stop';
  const finish_reason = calls.length ? 'tool_calls' : ending;
  const usage = { prompt_tokens: 100, completion_tokens: 20 };
  const { model, stream, stream_options } = request;
  const tool_calls = calls.length ? calls : undefined;
  if (!stream) {
    const message = { role: 'assistant', content: text || null, tool_calls, ...extras };
    return Response.json({ model, choices: [{ index: 0, message, finish_reason }], usage });
  }
  const piece = (delta: object, finish_reason: string | null = null) =>
    JSON.stringify({ model, choices: [{ index: 0, delta, finish_reason }] });
  return dataStream(
    (async function* () {
      yield piece({ role: 'assistant', content: '', ...extras });
      for (const [spoken, content] of wordsOf(text).entries()) {
        if (spoken === breakAfter) return breakOff(hangUp);
        if (chunkMs) await sleep(chunkMs);
        yield piece({ content });
      }
      if (tool_calls) {
        yield piece({ tool_calls: tool_calls.map((call, index) => ({ index, ...call })) });
      }
      yield piece({}, finish_reason);
      if (stream_options?.include_usage) yield JSON.stringify({ model, choices: [], usage });
      yield '[DONE]';
    })(),
  );
}
