import { CodedError } from '#shared/codedError';
import type { ProviderKind } from '#shared/models';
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

const REFUSAL = new RegExp(
  [
    'provider_region_unsupported',
    'unsupported[ _](country|region|location)',
    '(country|region)_not_supported',
    '(country|region|territory|location) (is )?not supported',
    'not (available|supported|offered) in your (country|region|location|area)',
    '(your|this) (country|region|location) is not available',
  ].join('|'),
);
const MAX_CAUSES = 5;

/** Whether a provider failed because it doesn't serve the user's country. */
export function isProviderRegionRefusal(error: unknown): boolean {
  const text = errorText(error).toLowerCase();
  if (REFUSAL.test(text)) return true;
  const status = (error as { status?: unknown } | null | undefined)?.status;
  const forbidden = status === 403 || /(^|\bapi |^list )403\b/.test(text);
  return forbidden && text.includes('request not allowed');
}

/** All that an error and its causes say. */
export function errorText(error: unknown, levels = MAX_CAUSES): string {
  if (typeof error !== 'object' || error === null) return String(error ?? '');
  if (levels === 0) return '';
  const { message, code, type, error: body, cause } = error as Record<string, unknown>;
  const said = [message, code, type, typeof body === 'string' ? body : JSON.stringify(body)];
  return [...said, errorText(cause, levels - 1)].filter(Boolean).join(' | ');
}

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
