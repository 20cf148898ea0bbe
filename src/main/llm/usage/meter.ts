import type { ProviderKind } from '#shared/models';
import type { ModelProvider } from '../../models/types';
import { getActiveScope } from '../../profile/scope';
import { recordLlmUsage } from './ledger';

/** These services count what came out of their cache as input too. */
const countsCachedAsInput = (kind: ProviderKind) => kind !== 'anthropic' && kind !== 'chatgpt';

/** The provider, with each answer's usage recorded. */
export const withUsageMeter = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  async call(request) {
    const scope = getActiveScope();
    const result = await provider.call(request);
    const { kind } = provider;
    const { input_tokens, cache_read_input_tokens: cached } = result.usage;
    const uncached = Math.max(input_tokens - (cached ?? 0), 0);
    void recordLlmUsage(
      {
        provider: kind,
        // Only Anthropic heeds the model that a request names.
        model: (kind === 'anthropic' && request.model) || provider.model,
        usage: {
          ...result.usage,
          input_tokens: countsCachedAsInput(kind) ? uncached : input_tokens,
        },
      },
      scope,
    );
    return result;
  },
});
