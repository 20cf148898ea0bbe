import { CodedError, codeOf } from '#shared/codedError';
import type { ProviderKind } from '#shared/models';
import { regionProviderLabel } from '#shared/providerRegion';
import type { ModelProvider } from './types';

/** Whether a provider failed because it doesn't serve the user's country. */
export const isProviderRegionRefusal = (error: unknown): boolean =>
  codeOf(error) === 'PROVIDER_REGION_UNSUPPORTED';

function providerRegionError(kind: ProviderKind, cause?: unknown) {
  const about = regionProviderLabel(kind);
  const detail = `${about} does not support your region.`;
  return new CodedError('PROVIDER_REGION_UNSUPPORTED', detail, { about, cause });
}

/** Returns the provider with its name in region refusals. */
export const withRegionRefusal = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  call: (request) =>
    provider.call(request).catch((error) => {
      throw isProviderRegionRefusal(error) ? providerRegionError(provider.kind, error) : error;
    }),
});
