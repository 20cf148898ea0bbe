import { CodedError, codeOf } from '#shared/codedError';
import type { ProviderKind } from '#shared/models';
import { ProviderRefusal } from './refusal';
import type { ModelProvider } from './types';

const REGION_PROVIDER_NAMES: Readonly<Record<ProviderKind, string>> = {
  anthropic: 'Anthropic',
  openai: 'OpenAI',
  chatgpt: 'OpenAI',
  deepseek: 'DeepSeek',
  qwen: 'Qwen (Alibaba)',
  gemini: 'Google Gemini',
  grok: 'Grok (xAI)',
  openrouter: 'OpenRouter',
  ollama: 'Ollama',
  mistral: 'Mistral',
  together: 'Together',
  groq: 'Groq',
  fireworks: 'Fireworks',
  cerebras: 'Cerebras',
  perplexity: 'Perplexity',
};

/** Whether a provider failed because it doesn't serve the user's country. */
export const isProviderRegionRefusal = (error: unknown): boolean =>
  error instanceof ProviderRefusal
    ? error.reason === 'region_unsupported'
    : codeOf(error) === 'PROVIDER_REGION_UNSUPPORTED';

function providerRegionError(kind: ProviderKind, cause?: unknown) {
  const about = REGION_PROVIDER_NAMES[kind];
  const detail = `${about} does not support your region.`;
  return new CodedError('PROVIDER_REGION_UNSUPPORTED', detail, { about, cause });
}

/** The provider, with region refusals told by name. */
export const withRegionRefusal = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  call: (request) =>
    provider.call(request).catch((error) => {
      throw isProviderRegionRefusal(error) ? providerRegionError(provider.kind, error) : error;
    }),
});
