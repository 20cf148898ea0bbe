import type { UserConfig } from '#shared/config';
import { isRecord } from '#shared/json';
import { DEFAULT_MODELS, type ProviderKind } from '#shared/models';
import { loadConfig } from '../config/store';
import { createAnthropicProvider } from './anthropic';
import { OPENAI_COMPAT_BASE_URLS } from './catalogue';
import { resolveChatgptModel } from './chatgpt/modelList';
import { createChatgptProvider } from './chatgpt/provider';
import { createGeminiProvider } from './gemini';
import { loadApiKey } from './keys';
import { createOllamaProvider } from './ollama';
import { createOpenAICompatProvider } from './openaiCompat';
import { withRegionRefusal } from './regionRefusal';
import { withReplyLimit } from './replyLimit';
import type { ModelProvider } from './types';
import { withUsageMeter } from './usage/meter';

/**
 * The model that answers with the settings of this moment: ask anew for each turn or job. Rejects
 * when it can't be used, as without a key.
 */
export async function buildLlmProvider(): Promise<ModelProvider> {
  const { ai_backend_kind, provider } = await loadConfig();
  return ai_backend_kind === 'cloud-proxy'
    ? createAnthropicProvider(ai_backend_kind)
    : withUsageMeter(await buildLocalProviderFor(provider));
}

/** What the user set up of a kind, whichever backend is in use. */
export async function buildLocalProviderFor(
  kind: ProviderKind,
  model?: string,
): Promise<ModelProvider> {
  return withRegionRefusal(withReplyLimit(await buildLocalProviderRaw(kind, model)));
}

async function buildLocalProviderRaw(
  kind: ProviderKind,
  otherModel?: string,
): Promise<ModelProvider> {
  if (kind === 'anthropic') return createAnthropicProvider('local');
  const config = await loadConfig();
  if (kind === 'chatgpt') {
    const stored = otherModel || providerConfigEntry(config, kind).model;
    return createChatgptProvider(await resolveChatgptModel(stored));
  }
  const { base_url: baseUrl } = providerConfigEntry(config, kind);
  const model = otherModel || resolveLocalModel(config, kind);
  if (kind === 'ollama') return createOllamaProvider({ model, baseUrl });

  const apiKey = await loadApiKey(kind);
  return kind === 'gemini'
    ? createGeminiProvider({ apiKey, model, baseUrl })
    : createOpenAICompatProvider({
        kind,
        apiKey,
        model,
        baseUrl: baseUrl ?? OPENAI_COMPAT_BASE_URLS[kind],
      });
}

type ProviderSettings = Pick<UserConfig, 'provider_config'>;

/** What the user set for a kind: the model, and another address of the service. */
export function providerConfigEntry(
  { provider_config }: ProviderSettings,
  kind: ProviderKind,
): { model?: string; base_url?: string } {
  const entry = provider_config[kind];
  const { model, base_url } = isRecord(entry) ? entry : {};
  return { model: filled(model), base_url: filled(base_url)?.replace(/\/+$/, '') };
}

const filled = (value: unknown) => (typeof value === 'string' && value.trim()) || undefined;

export const resolveLocalModel = (config: ProviderSettings, kind: ProviderKind): string =>
  providerConfigEntry(config, kind).model ?? DEFAULT_MODELS[kind];
