import type { ProviderKind } from '#shared/models';
import { isLate } from '../service/reach';
import { isDeclined, ProviderRefusal } from './refusal';
import { estimateRequestTokens, estimateTextTokens } from './tokenEstimates';
import type { ModelProvider, ModelRequest, ModelResult } from './types';

/** These services also count input from their cache as input. */
const countsCachedAsInput = (kind: ProviderKind) => kind !== 'anthropic' && kind !== 'chatgpt';

/** How long services cache a prompt at least. */
const CACHE_MS = 5 * 60_000;
/** The system prompt of each model's latest reply, and how many tokens were read from the cache. */
const latestCached = new Map<string, { system: string; tokens: number; at: number }>();

/** The usage of a call for the user's ledger. */
interface Use {
  provider: ProviderKind;
  model: string;
  usage: ModelResult['usage'];
}

/**
 * Calls a model and records what the service charges for. If it doesn't report the usage of a reply
 * that was cut, blocked, interrupted or broken off, that is estimated.
 */
export async function callMetered(
  provider: ModelProvider,
  request: ModelRequest,
  record: (use: Use) => void,
): Promise<ModelResult> {
  const { onTextDelta, signal } = request;
  signal?.throwIfAborted();
  let received = '';
  const hear = (text: string) => {
    received += text;
    return onTextDelta?.(text);
  };
  const model = `${provider.kind} ${provider.model}`;
  const system = JSON.stringify(request.system ?? '');
  const estimate = (words: string): ModelResult['usage'] => {
    const tokens = estimateRequestTokens({ ...request, model: provider.model });
    const latest = latestCached.get(model);
    const isCached = latest?.system === system && Date.now() - latest.at < CACHE_MS;
    const cached = isCached ? Math.min(latest.tokens, tokens) : 0;
    return {
      input_tokens: countsCachedAsInput(provider.kind) ? tokens : tokens - cached,
      output_tokens: estimateTextTokens(words),
      cache_read_input_tokens: cached,
    };
  };
  try {
    const result = await provider.call({ ...request, onTextDelta: onTextDelta && hear });
    const { input_tokens, output_tokens, cache_read_input_tokens } = result.usage;
    const isReported = input_tokens || output_tokens || cache_read_input_tokens;
    const usage = isReported ? result.usage : estimate(received || result.text);
    if (isReported) {
      latestCached.set(model, { system, tokens: cache_read_input_tokens ?? 0, at: Date.now() });
    }
    record(recordOf(provider, request, usage));
    return result;
  } catch (error) {
    const wasAnswering = received !== '' || signal?.aborted || isLate(error) || isBlocked(error);
    if (wasAnswering) record(recordOf(provider, request, estimate(received)));
    throw error;
  }
}

/** Whether a service has read the prompt before it declined. Refusals with a status are free. */
const isBlocked = (error: unknown) =>
  isDeclined(error) && error instanceof ProviderRefusal && error.status === undefined;

function recordOf(
  { kind, model }: ModelProvider,
  request: ModelRequest,
  usage: ModelResult['usage'],
): Use {
  const { input_tokens, cache_read_input_tokens: cached } = usage;
  const uncached = Math.max(input_tokens - (cached ?? 0), 0);
  return {
    provider: kind,
    // Only Anthropic heeds the model that a request names.
    model: (kind === 'anthropic' && request.model) || model,
    usage: { ...usage, input_tokens: countsCachedAsInput(kind) ? uncached : input_tokens },
  };
}

/** Returns the usage of a reply that took two requests. */
export const addUsage = (
  a: ModelResult['usage'],
  b: ModelResult['usage'],
): ModelResult['usage'] => ({
  input_tokens: a.input_tokens + b.input_tokens,
  output_tokens: a.output_tokens + b.output_tokens,
  cache_read_input_tokens: (a.cache_read_input_tokens ?? 0) + (b.cache_read_input_tokens ?? 0),
  cache_creation_input_tokens:
    (a.cache_creation_input_tokens ?? 0) + (b.cache_creation_input_tokens ?? 0),
});
