import type Anthropic from '@anthropic-ai/sdk';
import type { BackendKind } from '#shared/config';
import { COMPANION_MODEL } from '#shared/models';
import { hostedApiUrl } from '../hosted/hosted';
import { hostedSession } from '../hosted/hostedSession';
import { loggerFor } from '../service/log';
import { applyPromptBudget, describeBudgetReport } from './budget';
import { loadApiKey } from './keys';
import type { ModelMessage, ModelProvider, ModelRequest, ModelResult } from './types';

type Request = Anthropic.MessageCreateParamsNonStreaming & { messages: ModelMessage[] };

/** The client for a backend, and its model. */
export async function buildChatSdk(
  backend: BackendKind,
): Promise<{ client: Anthropic; model: string }> {
  const credentials =
    backend === 'cloud-proxy'
      ? { baseURL: hostedApiUrl(), authToken: (await hostedSession())?.accessToken ?? '' }
      : { apiKey: await loadApiKey() };
  // Loaded with the first call: most of a start needs no model.
  const { default: Client } = await import('@anthropic-ai/sdk');
  // The client would send these along, to the hosted service too. They are meant for other programs.
  delete process.env.ANTHROPIC_CUSTOM_HEADERS;
  return { client: new Client({ ...credentials, maxRetries: 1 }), model: COMPANION_MODEL };
}

/** Answers through the hosted service, or through Anthropic with the user's own key. */
export async function createAnthropicProvider(backend: BackendKind): Promise<ModelProvider> {
  const { client, model } = await buildChatSdk(backend);
  return {
    backend,
    kind: 'anthropic',
    model,
    vision: 'yes',
    streaming: true,
    async call(request) {
      const body = toMessagesRequest(request, model);
      const { onTextDelta, onContentBlock, timeoutMs, maxRetries, signal } = request;
      const options = defined({
        timeout: timeoutMs,
        streamIdleTimeout: timeoutMs,
        maxRetries,
        signal,
      });
      if (!onTextDelta && !onContentBlock) {
        return toResult(await client.messages.create(body, options));
      }

      const stream = client.messages.stream(body, options);
      if (onContentBlock) stream.on('contentBlock', onContentBlock);
      if (onTextDelta) {
        for await (const event of stream) {
          // Text that a tool call follows is whole: it needn't wait for the call to be written.
          if (event.type === 'content_block_start' && event.index > 0) await onTextDelta('\n');
          if (event.type === 'content_block_delta' && event.delta.type === 'text_delta') {
            await onTextDelta(event.delta.text);
          }
        }
      }
      return toResult(await stream.finalMessage());
    },
  };
}

function toMessagesRequest(request: ModelRequest, model: string): Request {
  const { system, tools, toolChoice, stopSequences, anthropicExtra } = request;
  const body: Request = {
    model: request.model || model,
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
  const lastToKeep = messages.findLastIndex(({ role }) => role !== 'assistant');
  request.messages = messages.slice(0, Math.max(lastToKeep, 0) + 1);
  return request;
}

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
