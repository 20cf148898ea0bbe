import { randomUUID } from 'node:crypto';
import type { Line } from '../messages';
import { hasNoRoom, type ModelService, ONLY_THOUGHTS } from './modelService';

interface Part {
  text?: string;
  functionCall?: { id?: string; name: string };
  functionResponse?: { id?: string; name: string };
  thoughtSignature?: string;
}

interface GeminiRequest {
  contents: { role: string; parts: Part[] }[];
  generationConfig?: {
    maxOutputTokens?: number;
    thinkingConfig?: { thinkingBudget?: number; thinkingLevel?: string };
  };
  tools?: { functionDeclarations?: { name: string; parameters?: object }[] }[];
}

/** Google's models, with the levels at which they can think. The first one is the usual. */
const MODELS: Readonly<Record<string, string[]>> = {
  'gemini-4-argon': ['medium', 'low', 'high'],
  'gemini-3.8-flash': ['medium', 'low', 'high'],
  'gemini-3.5-flash-lite': ['minimal', 'low', 'medium', 'high'],
  // Knows budgets, but no levels.
  'gemini-2.5-flash-lite': [],
};

/** Models that have ended, and those that answer in their place. */
const REPLACED: Readonly<Record<string, string>> = {
  'gemini-2.5-flash': 'gemini-3.5-flash-lite',
  'gemini-2.5-pro': 'gemini-3.8-flash',
};

const NO_SIGNATURE = 'skip_thought_signature_validator';
const signatureOf = (id = '') => Buffer.from(`thoughts about ${id}`).toString('base64');

/** Keys of a schema that the service knows. */
const SCHEMA_KEYS = new Set(
  'type format title description nullable enum items properties required minItems maxItems minProperties maxProperties minimum maximum minLength maxLength pattern propertyOrdering anyOf default example'.split(
    ' ',
  ),
);

const refusal = (code: number, status: string, message: string) =>
  Response.json({ error: { code, message, status } }, { status: code });
const invalid = (message: string) => refusal(400, 'INVALID_ARGUMENT', message);

export const gemini: ModelService = ({ path, query, headers, body }) => {
  const key = headers['x-goog-api-key'];
  // The service no longer takes new keys from the address.
  if (!key && (!query.key || query.key.startsWith('AQ.'))) {
    return invalid('API key not valid. Please pass a valid API key.');
  }
  if (path.endsWith('/models')) {
    const models = Object.keys(MODELS).map((name) => ({
      name: `models/${name}`,
      supportedGenerationMethods: ['generateContent'],
    }));
    return Response.json({ models });
  }
  const asked = /models\/([^/:]+):generateContent$/.exec(path)?.[1] ?? '';
  const model = REPLACED[asked] ?? asked;
  const levels = MODELS[model];
  if (!levels)
    return refusal(404, 'NOT_FOUND', `models/${model} is not found for API version v1beta`);
  const request = body as GeminiRequest;
  const { maxOutputTokens, thinkingConfig: thinking } = request.generationConfig ?? {};
  const fault =
    faultInThinking(levels, thinking) ??
    faultInTools(request) ??
    faultInOrder(request) ??
    (levels.length ? (faultInCalls(request) ?? faultInEnd(request)) : undefined);
  if (fault) return invalid(fault);
  const level = thinking?.thinkingLevel ?? levels[0] ?? 'minimal';
  const say = (line: Line) => {
    const usageMetadata = { promptTokenCount: 100, candidatesTokenCount: 20 };
    if (line.isBlocked) {
      return Response.json({
        promptFeedback: { blockReason: 'PROHIBITED_CONTENT' },
        usageMetadata,
      });
    }
    const { text, tools = [], isCut } = line;
    const calls = tools.map(({ name, input }, at) => {
      const id = randomUUID().slice(0, 8);
      // Of several calls at once, only the first is signed.
      const signature = levels.length && at === 0 ? { thoughtSignature: signatureOf(id) } : {};
      return { functionCall: { id, name, args: input }, ...signature };
    });
    const parts = [...(text ? [{ text }] : []), ...calls];
    const finishReason = isCut ? 'MAX_TOKENS' : 'STOP';
    return Response.json({
      candidates: [{ content: { role: 'model', parts }, finishReason }],
      usageMetadata,
      modelVersion: model,
    });
  };
  return level !== 'minimal' && hasNoRoom(maxOutputTokens) ? say(ONLY_THOUGHTS) : say;
};

function faultInThinking(
  levels: string[],
  { thinkingBudget, thinkingLevel }: { thinkingBudget?: number; thinkingLevel?: string } = {},
): string | undefined {
  if (thinkingBudget === 0 && levels.length) {
    return 'Budget 0 is invalid. This model only works in thinking mode.';
  }
  return thinkingLevel && !levels.includes(thinkingLevel.toLowerCase())
    ? `Thinking level ${thinkingLevel.toUpperCase()} is not supported for this model.`
    : undefined;
}

function faultInTools({ tools = [] }: GeminiRequest): string | undefined {
  for (const { name, parameters } of tools.flatMap((tool) => tool.functionDeclarations ?? [])) {
    const fault = parameters && faultInSchema(parameters);
    if (fault) return `Invalid function declaration ${name}: ${fault}`;
  }
  return undefined;
}

function faultInSchema(schema: object): string | undefined {
  const { type, properties, items } = schema as {
    type?: string;
    properties?: object;
    items?: object;
  };
  const unknown = Object.keys(schema).find((key) => !SCHEMA_KEYS.has(key));
  if (unknown) return `Unknown name "${unknown}": Cannot find field.`;
  const parts = [...Object.values(properties ?? {}), ...(items ? [items] : [])];
  return type === 'object' && properties && !Object.keys(properties).length
    ? 'properties: should be non-empty for OBJECT type'
    : parts.map(faultInSchema).find(Boolean);
}

/** Returns the fault of a tool call that doesn't follow a message of the user, or has no result. */
function faultInOrder({ contents }: GeminiRequest): string | undefined {
  const count = (at: number, kind: 'functionCall' | 'functionResponse') =>
    contents[at]?.parts.filter((part) => part[kind]).length ?? 0;
  for (const at of contents.keys()) {
    if (count(at, 'functionCall') > 0 && contents[at - 1]?.role !== 'user') {
      return 'Please ensure that function call turn comes immediately after a user turn or after a function response turn.';
    }
    if (count(at, 'functionResponse') !== count(at - 1, 'functionCall')) {
      return 'Please ensure that the number of function response parts is equal to the number of function call parts of the function call turn.';
    }
  }
  return undefined;
}

/** Since the user's last words, each step must begin with a signed call. */
function faultInCalls({ contents }: GeminiRequest): string | undefined {
  const isWords = ({ role, parts }: GeminiRequest['contents'][number]) =>
    role === 'user' && !parts.some(({ functionResponse }) => functionResponse);
  for (const { parts } of contents.slice(contents.findLastIndex(isWords) + 1)) {
    const at = parts.findIndex(({ functionCall }) => functionCall);
    const { functionCall, thoughtSignature } = parts[at] ?? {};
    if (!functionCall || thoughtSignature === NO_SIGNATURE) continue;
    if (!thoughtSignature) {
      return `Function call is missing a thought_signature in functionCall parts. This is required for tools to work correctly, and missing thought_signature may lead to degraded model performance. Additional data, function call \`default_api:${functionCall.name}\`, position ${at + 1}.`;
    }
    if (thoughtSignature !== signatureOf(functionCall.id)) return 'Corrupted thought signature.';
  }
  return undefined;
}

/**
 * Returns the fault of a request that ends with a message of the model. Gemini also sees one if
 * anything follows the results of tool calls.
 */
function faultInEnd({ contents }: GeminiRequest): string | undefined {
  const { role, parts } = contents.at(-1) ?? { parts: [] };
  const lastResult = parts.findLastIndex(({ functionResponse }) => functionResponse);
  return role === 'model' || (lastResult >= 0 && lastResult < parts.length - 1)
    ? 'Requests ending with a model turn are not supported.'
    : undefined;
}
