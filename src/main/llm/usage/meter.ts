import type { ModelProvider } from '../../models/types';
import { callMetered } from '../../models/usage';
import { getActiveScope } from '../../profile/scope';
import { recordLlmUsage } from './ledger';

/** Returns the provider with the usage of each call recorded. */
export const withUsageMeter = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  async call(request) {
    const scope = getActiveScope();
    return callMetered(provider, request, (use) => void recordLlmUsage(use, scope));
  },
});
