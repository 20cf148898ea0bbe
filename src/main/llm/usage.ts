import type { ProviderKind } from '#shared/models';
import { Listeners } from '../service/listeners';
import type { ModelProvider, UsageCounts } from './types';

/** A call that the user pays for themselves, or that runs on their own machine. */
interface LlmUse {
  provider: ProviderKind;
  model: string;
  /** Tokens that came out of the provider's cache count as such, and not as input too. */
  usage: UsageCounts;
}

const used = new Listeners<LlmUse>('LLM usage');

/** `listener` hears of each call on the user's own access. */
export const onLlmUsage = (listener: (use: LlmUse) => void) => used.add(listener);

/** Tells of a call on the user's own access, also of one that another process made. */
export const recordLlmUsage = (use: LlmUse): void => used.tell(use);

/** These services count what came out of their cache as input too. */
const countsCachedAsInput = (kind: ProviderKind) => kind !== 'anthropic' && kind !== 'chatgpt';

/** The provider, with each answer's usage recorded. */
export const withUsageMeter = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  async call(request) {
    const result = await provider.call(request);
    const { kind } = provider;
    const { input_tokens, cache_read_input_tokens: cached } = result.usage;
    const uncached = Math.max(input_tokens - (cached ?? 0), 0);
    recordLlmUsage({
      provider: kind,
      // Only Anthropic heeds the model that a request names.
      model: (kind === 'anthropic' && request.model) || provider.model,
      usage: { ...result.usage, input_tokens: countsCachedAsInput(kind) ? uncached : input_tokens },
    });
    return result;
  },
});
