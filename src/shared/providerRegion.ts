import { msg } from './i18n/message';
import { PROVIDER_LABELS, type ProviderKind } from './models';

export const PROVIDER_REGION_COPY = msg('{provider} does not support your region.');

/** Used if the error doesn't name the provider. */
export const PROVIDER_REGION_FALLBACK_NAME = msg('Your AI provider');

/** Returns the usual name of the company behind a provider. */
export function regionProviderLabel(kind: ProviderKind): string {
  if (kind === 'chatgpt') return PROVIDER_LABELS.openai;
  return kind === 'ollama' ? 'Ollama' : PROVIDER_LABELS[kind];
}

/**
 * Returns the provider that refuses this region, from the error's message. `null` for other errors.
 */
export function providerFromRegionMessage(message: string): string | null {
  const tag = /PROVIDER_REGION_UNSUPPORTED(?:\[([^\]\n]{1,60})\])?/.exec(message);
  if (tag) return tag[1]?.trim() || PROVIDER_REGION_FALLBACK_NAME;
  const sentence = /^([^.\n]{1,60}) does not support your region\./.exec(message.trim());
  return sentence?.[1]?.trim() ?? null;
}
