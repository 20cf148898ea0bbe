import { isRecord, textOf } from '#shared/json';
import {
  contentBlocks,
  flattenSystem,
  imagesOf,
  newToolUseId,
  ownTools,
  thoughtsOf,
  toModelResult,
  undefinedIfEmpty,
} from './adapters';
import { GEMINI_BASE_URL } from './addresses';
import { withinDeadline } from './deadline';
import { postJson, readJson } from './http';
import { outputLimit } from './thinking';
import type { ContentBlock, ModelMessage, ModelProvider, ModelRequest, ModelResult } from './types';
import { addUsage } from './usage';
import { wholeReplies } from './wholeReplies';

interface Part {
  text?: unknown;
  functionCall?: { id?: string; name?: string; args?: unknown };
  thoughtSignature?: string;
}

/** What the service wants back with a tool's result. Of several calls, only the first is signed. */
type Signed = Pick<Part, 'thoughtSignature'> & { id?: string };

/** Google's placeholder for calls that the model didn't make itself. */
const UNSIGNED: Signed = { thoughtSignature: 'skip_thought_signature_validator' };

interface GeminiReply {
  candidates?: {
    content?: { parts?: Part[] };
    finishReason?: string;
  }[];
  /** Set if the prompt itself was blocked. */
  promptFeedback?: { blockReason?: string };
  usageMetadata?: {
    promptTokenCount?: number;
    candidatesTokenCount?: number;
    thoughtsTokenCount?: number;
    cachedContentTokenCount?: number;
  };
}

interface Settings {
  apiKey: string;
  model: string;
  baseUrl?: string;
}

export function createGeminiProvider(settings: Settings): ModelProvider {
  const { apiKey, model, baseUrl = GEMINI_BASE_URL } = settings;
  const kind = 'gemini';
  const url = `${baseUrl}/models/${encodeURIComponent(model)}:generateContent`;
  const ask = async (request: ModelRequest) => {
    const body = toRequestBody(model, request);
    const reply = await withinDeadline(kind, request, async (signal) => {
      const headers = geminiKeyHeader(apiKey);
      return readJson<GeminiReply>(kind, await postJson(kind, url, body, { headers, signal }));
    });
    return toResult(model, request, reply);
  };
  return wholeReplies(kind, model, async (request) => {
    const first = await ask(request);
    if (!isEmpty(first)) return first;
    const second = await ask(request);
    if (isEmpty(second) && second.stopReason !== 'end_turn') {
      throw new Error(`${kind} sent no answer: ${second.stopReason}`);
    }
    return { ...second, usage: addUsage(first.usage, second.usage) };
  });
}

/** Google's models now and then fail at a tool call, or end before the first word. */
const isEmpty = ({ text, toolUses, stopReason }: ModelResult): boolean =>
  !text && toolUses.length === 0 && stopReason !== 'max_tokens';

/** Returns the header with the key. Newer keys don't work in the address. */
export const geminiKeyHeader = (apiKey: string) => ({ 'x-goog-api-key': apiKey });

/**
 * Whether a model knows levels of thinking, and wants signed calls. Google has newer models answer
 * for the others of Gemini 2.5.
 */
const isGemini3 = (model: string) => /^gemini-(?!2\.5-flash-lite)/.test(model);

/** Asks for as little thinking as a model allows, because the player is waiting. */
function thinkingConfigFor(model: string): object | undefined {
  if (/^gemini-2\.5-flash-lite/.test(model)) return { thinkingBudget: 0 };
  // The smallest models hardly think by themselves.
  return isGemini3(model) && !model.includes('flash-lite') ? { thinkingLevel: 'low' } : undefined;
}

function toRequestBody(model: string, request: ModelRequest) {
  const { messages, system, tools, toolChoice, stopSequences, maxTokens } = request;
  const text = flattenSystem(system);
  const functionDeclarations = ownTools(tools).map(({ parameters, ...tool }) => ({
    ...tool,
    // The service refuses an object without properties.
    ...(Object.keys(parameters.properties ?? {}).length > 0 && {
      parameters: sanitizeForGemini(parameters),
    }),
  }));
  return {
    contents: toGeminiContents(model, messages),
    generationConfig: {
      maxOutputTokens: outputLimit(model, maxTokens),
      stopSequences: undefinedIfEmpty(stopSequences),
      thinkingConfig: thinkingConfigFor(model),
    },
    systemInstruction: text ? { parts: [{ text }] } : undefined,
    tools: functionDeclarations.length ? [{ functionDeclarations }] : undefined,
    tool_config: toolChoice && {
      function_calling_config: { mode: 'ANY', allowed_function_names: [toolChoice.name] },
    },
  };
}

/** Keys of JSON Schema that Gemini refuses. */
const REFUSED_KEYS = new Set([
  '$schema',
  '$ref',
  '$id',
  'additionalProperties',
  'unevaluatedProperties',
  'default',
  'examples',
  'definitions',
  'oneOf',
  'anyOf',
  'allOf',
  'not',
  'patternProperties',
  'dependencies',
]);

function sanitizeForGemini(schema: unknown): unknown {
  if (Array.isArray(schema)) return schema.map(sanitizeForGemini);
  if (!isRecord(schema)) return schema;
  return Object.fromEntries(
    Object.entries(schema)
      .filter(([key]) => !REFUSED_KEYS.has(key))
      .map(([key, value]) => [key, sanitizeForGemini(value)]),
  );
}

/**
 * Puts the results of tool calls after texts and pictures. Newer models refuse any other order
 * ("Requests ending with a model turn are not supported"): see google/oss-rebuild#1559.
 */
const withResultsLast = (blocks: ContentBlock[]): ContentBlock[] => [
  ...blocks.filter(({ type }) => type !== 'tool_result'),
  ...blocks.filter(({ type }) => type === 'tool_result'),
];

function toGeminiContents(model: string, messages: ModelMessage[]) {
  const calls = new Map<string, { name: string; signed: Signed }>();
  const unsigned = isGemini3(model) ? UNSIGNED : {};
  const toPart = (block: ContentBlock): object | undefined => {
    switch (block.type) {
      case 'text':
        return { text: block.text };
      case 'image': {
        const [image] = imagesOf([block]);
        return image && { inline_data: { mime_type: image.mediaType, data: image.data } };
      }
      case 'tool_use': {
        const { id, name, input } = block;
        const signed = thoughtsOf<Signed>(block, thinkerOf(model)) ?? unsigned;
        calls.set(id, { name, signed });
        const { thoughtSignature } = signed;
        return { functionCall: { id: signed.id, name, args: input ?? {} }, thoughtSignature };
      }
      case 'tool_result': {
        const { name = 'tool', signed } = calls.get(block.tool_use_id) ?? {};
        const response = { result: block.content ?? '' };
        return { functionResponse: { id: signed?.id, name, response } };
      }
    }
  };
  return messages
    .map((message) => ({
      role: message.role === 'user' ? 'user' : 'model',
      parts: withResultsLast(contentBlocks(message)).flatMap((block) => toPart(block) ?? []),
    }))
    .filter(({ parts }) => parts.length > 0);
}

const thinkerOf = (model: string) => `gemini ${model}`;

function toResult(model: string, request: ModelRequest, reply: GeminiReply) {
  const { candidates, promptFeedback, usageMetadata: usage } = reply;
  const { content, finishReason } = candidates?.[0] ?? {};
  const parts = content?.parts ?? [];
  const result = toModelResult(request, {
    text: parts.map(({ text }) => textOf(text)).join(''),
    toolUses: parts.flatMap(({ functionCall: call, thoughtSignature }) => {
      if (!call) return [];
      const { id, name = '', args } = call;
      const thoughts = { from: thinkerOf(model), data: { id, thoughtSignature } satisfies Signed };
      return [{ id: newToolUseId(), name, input: isRecord(args) ? args : {}, thoughts }];
    }),
    usage: {
      input: usage?.promptTokenCount,
      // Thinking costs as much as the answer, and only this service counts it separately.
      output: (usage?.candidatesTokenCount ?? 0) + (usage?.thoughtsTokenCount ?? 0),
      cached: usage?.cachedContentTokenCount,
    },
    stopReason: promptFeedback?.blockReason ? 'refusal' : finishReason,
  });
  return result.toolUses.length ? { ...result, stopReason: 'tool_use' } : result;
}
