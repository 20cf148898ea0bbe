import type { ModelProvider } from '../../models/types';
import { usageOf } from '../../models/usage';
import { getActiveScope } from '../../profile/scope';
import { recordLlmUsage } from './ledger';

/** Returns the provider with the usage of each answer recorded. */
export const withUsageMeter = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  async call(request) {
    const scope = getActiveScope();
    const result = await provider.call(request);
    void recordLlmUsage(usageOf(provider, request, result), scope);
    return result;
  },
});
