import { CodedError } from '#shared/codedError';
import { isRecord, textOf } from '#shared/json';
import { logger } from '../service/log';
import {
  contentBlocks,
  imagesOf,
  newToolUseId,
  systemTextWithForcedTool,
  textsOf,
  toFunctions,
  toModelResult,
  toolNamesOf,
  undefinedIfEmpty,
} from './adapters';
import { OLLAMA_DEFAULT_BASE_URL } from './addresses';
import { withinDeadline } from './deadline';
import { postJson, readJson } from './http';
import { loadedContextLength, reasonOf } from './ollamaServer';
import { ProviderRefusal } from './refusal';
import { outputLimit } from './thinking';
import { withoutThoughts } from './thoughts';
import type { AnyBlock, ModelMessage, ModelProvider, ModelRequest } from './types';
import { wholeReplies } from './wholeReplies';
import { takeFunctionCalls } from './writtenCalls';

interface ToolCall {
  id?: string;
  function?: { name?: string; arguments?: unknown };
}

interface OllamaMessage {
  role: 'system' | 'user' | 'assistant' | 'tool';
  content: string;
  images?: string[];
  tool_name?: string;
  tool_calls?: ToolCall[];
}

interface Prompt {
  messages: OllamaMessage[];
  tools?: object[];
}

interface OllamaReply {
  message?: { content?: unknown; thinking?: string; tool_calls?: ToolCall[] };
  done_reason?: string;
  prompt_eval_count?: number;
  eval_count?: number;
}

// By server and model, for as long as the program runs.
const withoutToolSupport = new Set<string>();
const requestedContext = new Map<string, number>();

interface Settings {
  model: string;
  baseUrl?: string;
}

export function createOllamaProvider(settings: Settings): ModelProvider {
  const { model, baseUrl = OLLAMA_DEFAULT_BASE_URL } = settings;
  const kind = 'ollama';
  return wholeReplies(kind, model, async (request) => {
    const { stopSequences } = request;
    const maxTokens = outputLimit(model, request.maxTokens);
    const toolsWork = !withoutToolSupport.has(modelKey(baseUrl, model));
    const prompt = toPrompt(request, toolsWork);
    const settings = {
      model,
      stream: false,
      // Thinking is on by default, and the player is waiting. This model can't do without.
      think: /gpt-oss/.test(model) ? 'low' : false,
      options: {
        num_predict: maxTokens,
        stop: undefinedIfEmpty(stopSequences),
        num_ctx: await chooseOllamaNumCtx(baseUrl, model, prompt, maxTokens),
      },
    };
    const reply = await withinDeadline(kind, request, async (signal) => {
      const ask = ({ messages, tools }: Prompt) =>
        postJson(kind, `${baseUrl}/api/chat`, { ...settings, messages, tools }, { signal });
      const response = await ask(prompt)
        .catch((error) => {
          if (!prompt.tools || !refusesTools(error)) throw error;
          withoutToolSupport.add(modelKey(baseUrl, model));
          logger.warn(`ollama ${model}: model does not support tools; retrying without them`);
          return ask(toPrompt(request, false));
        })
        .catch((error) => {
          throw signal.aborted ? error : explain(error, baseUrl, model);
        });
      return readJson<OllamaReply>(kind, response);
    });
    const canUseTools = !withoutToolSupport.has(modelKey(baseUrl, model));
    return toResult(request, model, canUseTools ? reply : withFunctionCalls(request, reply));
  });
}

const modelKey = (baseUrl: string, model: string) => `${baseUrl}|${model}`;

const refusesTools = (error: unknown) =>
  error instanceof ProviderRefusal && error.reason === 'tools_unsupported';

function explain(error: unknown, baseUrl: string, model: string): unknown {
  if (!(error instanceof ProviderRefusal)) {
    const detail = `couldn't reach Ollama at ${baseUrl} (${reasonOf(error)}). Make sure the Ollama app is running.`;
    // Leave out the cause, which would read as a lost network.
    return new CodedError('OLLAMA_UNREACHABLE', detail);
  }
  return error.status === 404 && error.reason === 'model_not_found'
    ? new CodedError(
        'OLLAMA_MODEL_MISSING',
        `Ollama has no model named ${model}. Run "ollama pull ${model}" or pick another model in Playtime.`,
      )
    : error;
}

function toPrompt(request: ModelRequest, toolsWork: boolean): Prompt {
  const messages = toOllamaMessages(request.messages, systemTextWithForcedTool(request));
  const tools = toFunctions(request.tools);
  return tools && !toolsWork ? { messages: flattenToolTurns(messages) } : { messages, tools };
}

function toOllamaMessages(messages: ModelMessage[], system: string): OllamaMessage[] {
  const toolNames = toolNamesOf(messages);
  const translated = messages.flatMap((message) =>
    message.role === 'user' ? toUserMessages(message, toolNames) : toAssistantMessage(message),
  );
  return system ? [{ role: 'system', content: system }, ...translated] : translated;
}

function toUserMessages(message: ModelMessage, toolNames: Map<string, string>): OllamaMessage[] {
  const blocks = contentBlocks(message);
  const results = blocks
    .filter((block) => block.type === 'tool_result')
    .map(({ tool_use_id, content = '' }) => ({
      role: 'tool' as const,
      content: typeof content === 'string' ? content : textsOf(content).join('\n'),
      tool_name: toolNames.get(tool_use_id),
    }));
  const texts = textsOf(blocks);
  // Tool results can't hold images here, so send them with the user's message.
  const withResults = blocks.flatMap((block): AnyBlock[] =>
    block.type === 'tool_result' && Array.isArray(block.content) ? block.content : [block],
  );
  const images = undefinedIfEmpty(imagesOf(withResults).map(({ data }) => data));
  if (!texts.length && !images) return results;
  return [...results, { role: 'user', content: texts.join('\n\n'), images }];
}

function toAssistantMessage(message: ModelMessage): OllamaMessage {
  const blocks = contentBlocks(message);
  const calls = blocks
    .filter((block) => block.type === 'tool_use')
    .map(({ name, input }) => ({ function: { name, arguments: isRecord(input) ? input : {} } }));
  return {
    role: 'assistant',
    content: textsOf(blocks).join(''),
    tool_calls: undefinedIfEmpty(calls),
  };
}

/** Describes calls and results of tools in plain text, for models that don't support tools. */
function flattenToolTurns(messages: OllamaMessage[]): OllamaMessage[] {
  return messages.map((message) => {
    const { role, content, tool_name = 'tool', tool_calls } = message;
    if (role === 'tool') return { role: 'user', content: `(${tool_name} result) ${content}` };
    if (!tool_calls) return message;
    const calls = tool_calls.map(
      ({ function: called }) => `(called ${called?.name} ${JSON.stringify(called?.arguments)})`,
    );
    return { role, content: [...(content ? [content] : []), ...calls].join('\n') };
  });
}

const OLLAMA_CTX_MIN = 8192;
const OLLAMA_CTX_MAX = 32_768;
const CTX_STEP = 4096;
const CTX_MARGIN = 512;
const OLLAMA_IMAGE_TOKENS = 1600;

function estimateOllamaPromptTokens({ messages, tools }: Prompt): number {
  const withoutImages = (key: string, value: unknown) => (key === 'images' ? undefined : value);
  const json = JSON.stringify([messages, tools], withoutImages);
  const others = json.match(/[\u0080-\uffff]/g)?.length ?? 0;
  const images = messages.flatMap((message) => message.images ?? []).length;
  return Math.ceil((json.length - others) / 3.5) + others + images * OLLAMA_IMAGE_TOKENS;
}

/**
 * Returns a context size that holds the prompt and the reply. It never shrinks, because the server
 * reloads the model for each new size.
 */
async function chooseOllamaNumCtx(
  baseUrl: string,
  model: string,
  prompt: Prompt,
  maxTokens: number,
): Promise<number> {
  const key = modelKey(baseUrl, model);
  const tokens = estimateOllamaPromptTokens(prompt) + maxTokens + CTX_MARGIN;
  const needed = Math.ceil(tokens / CTX_STEP) * CTX_STEP;
  const bounded = Math.min(Math.max(needed, OLLAMA_CTX_MIN), OLLAMA_CTX_MAX);
  const target = Math.max(bounded, requestedContext.get(key) ?? 0);
  const loaded = await loadedContextLength(baseUrl, model);
  const chosen = loaded && loaded >= target ? loaded : target;
  const requested = Math.min(Math.max(chosen, requestedContext.get(key) ?? 0), OLLAMA_CTX_MAX);
  requestedContext.set(key, requested);
  return chosen;
}

/** Returns a reply with the calls that a model without tools has written. */
function withFunctionCalls(request: ModelRequest, reply: OllamaReply): OllamaReply {
  const { text, calls } = takeFunctionCalls(
    withoutThoughts(textOf(reply.message?.content)),
    request,
  );
  if (calls.length === 0) return reply;
  const tool_calls = calls.map(({ id, name, input }) => ({
    id,
    function: { name, arguments: input },
  }));
  return { ...reply, message: { content: text, tool_calls } };
}

function toResult(request: ModelRequest, model: string, reply: OllamaReply) {
  const { message, done_reason } = reply;
  const text = textOf(message?.content);
  const thinking = message?.thinking?.length;
  if (!text.trim() && thinking) {
    logger.warn(
      `ollama ${model}: empty reply with ${thinking} chars of thinking (done_reason=${done_reason ?? '?'}); the token budget went to reasoning`,
    );
  }
  const result = toModelResult(request, {
    text,
    toolUses: (message?.tool_calls ?? []).map(({ id, function: called }) => ({
      id: id || newToolUseId(),
      name: called?.name ?? '',
      input: isRecord(called?.arguments) ? called.arguments : {},
    })),
    usage: { input: reply.prompt_eval_count, output: reply.eval_count },
    stopReason: done_reason,
  });
  return result.toolUses.length ? { ...result, stopReason: 'tool_use' } : result;
}
