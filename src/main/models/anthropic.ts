import type Anthropic from '@anthropic-ai/sdk';
import type { MessageStream } from '@anthropic-ai/sdk/lib/MessageStream';
import { CodedError } from '#shared/codedError';
import { COMPANION_MODEL } from '#shared/models';
import { loggerFor } from '../service/log';
import { applyPromptBudget, describeBudgetReport } from './budget';
import { withinDeadline } from './deadline';
import { limitedFetch, unreadable } from './http';
import { ProviderRefusal } from './refusal';
import type { ModelMessage, ModelProvider, ModelRequest, ModelResult } from './types';

type Request = Anthropic.MessageCreateParamsNonStreaming & { messages: ModelMessage[] };

/** Without a limit of its own, a call may take this long. */
const UNHURRIED_MS = 600_000;

/** The hosted service with the user's token, or Anthropic with their own key. */
type AnthropicAccess = { baseURL: string } & ({ authToken: string } | { apiKey: string });

export async function createAnthropicProvider(access: AnthropicAccess): Promise<ModelProvider> {
  // Loaded with the first call: most of a start needs no model.
  const { default: Client } = await import('@anthropic-ai/sdk');
  // The client would send these along, to the hosted service too. They are meant for other programs.
  delete process.env.ANTHROPIC_CUSTOM_HEADERS;
  const client = new Client({
    ...access,
    maxRetries: 1,
    timeout: UNHURRIED_MS,
    // `withinDeadline` sees to that.
    streamIdleTimeout: null,
    // It would log what it can't read of a reply.
    logLevel: 'off',
  });
  const kind = 'anthropic';
  const backend = 'authToken' in access ? 'cloud-proxy' : 'local';
  return {
    backend,
    kind,
    model: COMPANION_MODEL,
    vision: 'yes',
    streaming: true,
    async call(request) {
      const body = toMessagesRequest(request);
      const { timeoutMs = UNHURRIED_MS, maxRetries, signal, onTextDelta, onContentBlock } = request;
      const reply = await withinDeadline(kind, { timeoutMs, signal }, (signal, rearm) => {
        const { messages } = client.withOptions({ fetch: impatientFetch(timeoutMs, rearm) });
        const options = defined({ maxRetries, signal });
        return onTextDelta || onContentBlock
          ? hear(messages.stream(body, options), request)
          : messages.create(body, options);
      }).catch((error) => {
        // The client words it so that nothing tells a lost network from a slow model.
        if (error instanceof Client.APIConnectionTimeoutError) {
          throw new CodedError('OUT_OF_REACH', 'the connection timed out');
        }
        throw toRefusal(backend === 'local' ? kind : 'hosted', error);
      });
      return toResult(reply);
    },
  };
}

/** Lets the client try again only where the pause that the service asks for fits into the call. */
const impatientFetch =
  (timeoutMs: number, rearm: () => void): typeof fetch =>
  async (url, init) => {
    const response = await limitedFetch(url, init, rearm);
    const pauseMs = Number(response.headers.get('retry-after')) * 1000;
    if (pauseMs >= timeoutMs) response.headers.set('x-should-retry', 'false');
    return response;
  };

async function hear(
  stream: MessageStream,
  { onTextDelta, onContentBlock }: ModelRequest,
): Promise<Anthropic.Message> {
  if (onContentBlock) stream.on('contentBlock', onContentBlock);
  let midLine = false;
  for await (const event of stream) {
    const [message] = stream.receivedMessages;
    // Not every gateway closes the connection after its last word.
    if (event.type === 'message_stop' && message) return message;
    if (event.type === 'content_block_start' && /tool_use$/.test(event.content_block.type)) {
      // Text that a tool call follows is whole: it needn't wait for the call to be written.
      if (midLine) await onTextDelta?.('\n');
      midLine = false;
    }
    if (event.type === 'content_block_delta' && event.delta.type === 'text_delta') {
      await onTextDelta?.(event.delta.text);
      midLine = true;
    }
  }
  return stream.finalMessage();
}

/** The client's errors hold what the service said, or what of a reply couldn't be read. */
function toRefusal(kind: string, error: unknown): unknown {
  const { status, error: said } = error as { status?: number; error?: unknown };
  const words = `${JSON.stringify(said)} ${error}`;
  if (status || said) return new ProviderRefusal(kind, status, words);
  const { cause = error } = error as Error;
  return cause instanceof SyntaxError ? unreadable(kind) : error;
}

function toMessagesRequest(request: ModelRequest): Request {
  const { system, tools, toolChoice, stopSequences, anthropicExtra } = request;
  const body: Request = {
    model: request.model || COMPANION_MODEL,
    max_tokens: request.maxTokens,
    messages: request.messages,
    ...defined({ system, tools, tool_choice: toolChoice, stop_sequences: stopSequences }),
    ...anthropicExtra,
  };
  applyAnthropicModelDefaults(body);
  const report = applyPromptBudget(body);
  if (report) loggerFor('kez/budget').warn(describeBudgetReport(report, 'main'));
  return body;
}

const defined = <T extends object>(fields: T): Partial<T> =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as T;

/** Leaves out, in place, what the companions' model refuses. */
export function applyAnthropicModelDefaults<T extends Anthropic.MessageCreateParams>(
  request: T,
): T {
  if (!/^claude-haiku-5([-.]|$)/.test(request.model)) return request;
  if (!request.thinking || request.thinking.type === 'enabled') {
    request.thinking = { type: 'disabled' };
  }
  for (const key of ['temperature', 'top_p', 'top_k']) Reflect.deleteProperty(request, key);
  const { messages } = request;
  const lastToKeep = messages.findLastIndex(
    (message) => message.role !== 'assistant' || isUnfinished(message),
  );
  request.messages = messages.slice(0, Math.max(lastToKeep, 0) + 1);
  return request;
}

/** The service was still searching, and goes on from there. */
const isUnfinished = ({ content }: Anthropic.MessageParam) =>
  typeof content !== 'string' && content.some(({ type }) => type === 'server_tool_use');

function toResult({ content, usage, stop_reason }: Anthropic.Message): ModelResult {
  return {
    content,
    toolUses: content
      .filter((block) => block.type === 'tool_use')
      .map(({ id, name, input }) => ({
        id,
        name,
        input: (input ?? {}) as Record<string, unknown>,
      })),
    text: content
      .map((block) => (block.type === 'text' ? block.text : ''))
      .join('')
      .trim(),
    usage,
    stopReason: stop_reason,
  };
}
