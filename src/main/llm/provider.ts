import { codeOf } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import { isRecord } from '#shared/json';
import { isSuggested, type ProviderKind, pickModel } from '#shared/models';
import { loadConfig } from '../config/store';
import { hostedApiUrl } from '../hosted/hosted';
import { hostedSession, noteSessionRefused } from '../hosted/hostedSession';
import { createAnthropicProvider } from '../models/anthropic';
import { createOwnProvider, createPlanProvider } from '../models/ownProvider';
import type { ModelProvider } from '../models/types';
import { anthropicUrl } from './catalogue';
import { getAccessToken } from './chatgpt/accessToken';
import { chatgptApi } from './chatgpt/endpoints';
import { resolveChatgptModel } from './chatgpt/modelList';
import { assertUsable, reportError } from './chatgpt/session';
import { loadApiKey } from './keys';
import { knownIds } from './modelIds';
import { withUsageMeter } from './usage/meter';

/**
 * Returns the model in the current settings, so call this again for each turn or job. Rejects if
 * the model can't be used, for example without a key.
 */
export async function buildLlmProvider(): Promise<ModelProvider> {
  const { ai_backend_kind, provider } = await loadConfig();
  return ai_backend_kind === 'cloud-proxy'
    ? hostedProvider()
    : withUsageMeter(await buildLocalProviderFor(provider));
}

/** Returns the hosted service. `service` is the path of a model other than the companions' own. */
export async function hostedProvider(service = ''): Promise<ModelProvider> {
  const authToken = (await hostedSession())?.accessToken ?? '';
  const provider = await createAnthropicProvider({ baseURL: hostedApiUrl() + service, authToken });
  return {
    ...provider,
    call: (request) =>
      provider.call(request).catch((error) => {
        if (codeOf(error) === 'LLM_SIGNED_OUT') noteSessionRefused();
        throw error;
      }),
  };
}

/** Returns the provider that the user has set up for a kind, in use or not. */
export async function buildLocalProviderFor(
  kind: ProviderKind,
  otherModel?: string,
): Promise<ModelProvider> {
  const config = await loadConfig();
  if (kind === 'chatgpt') {
    const stored = otherModel || providerConfigEntry(config, kind).model;
    return createPlanProvider(await resolveChatgptModel(stored), {
      baseURL: chatgptApi(),
      getAccessToken,
      assertUsable,
      reportError: (error, { accountId }) => reportError(error, accountId),
    });
  }
  return createOwnProvider({
    kind,
    model: otherModel || (await resolveLocalModel(config, kind)),
    apiKey: kind === 'ollama' ? '' : await loadApiKey(kind),
    baseUrl: kind === 'anthropic' ? anthropicUrl() : providerConfigEntry(config, kind).base_url,
  });
}

type ProviderSettings = Pick<UserConfig, 'provider_config'>;

/** Returns the user's settings for a kind: the model, and another address of the service. */
export function providerConfigEntry(
  { provider_config }: ProviderSettings,
  kind: ProviderKind,
): { model?: string; base_url?: string } {
  const entry = provider_config[kind];
  const { model, base_url } = isRecord(entry) ? entry : {};
  return { model: filled(model), base_url: filled(base_url)?.replace(/\/+$/, '') };
}

const filled = (value: unknown) => (typeof value === 'string' && value.trim()) || undefined;

/** Returns the model that the user has chosen, or else a default that the provider offers. */
export async function resolveLocalModel(
  config: ProviderSettings,
  kind: ProviderKind,
): Promise<string> {
  const { model, base_url } = providerConfigEntry(config, kind);
  const needsList = kind !== 'anthropic' && kind !== 'chatgpt' && isSuggested(kind, model);
  return pickModel(kind, model, needsList ? await knownIds(kind, base_url) : []);
}
