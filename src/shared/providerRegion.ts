import { msg } from './i18n/message';

export const PROVIDER_REGION_COPY = msg('{provider} does not support your region.');

/** Stands for a provider that its refusal doesn't name. */
export const PROVIDER_REGION_FALLBACK_NAME = msg('Your AI provider');

/** The provider that refuses this region, read from the message of the failure; null for others. */
export function providerFromRegionMessage(message: string): string | null {
  const tag = /PROVIDER_REGION_UNSUPPORTED(?:\[([^\]\n]{1,60})\])?/.exec(message);
  if (tag) return tag[1]?.trim() || PROVIDER_REGION_FALLBACK_NAME;
  const sentence = /^([^.\n]{1,60}) does not support your region\./.exec(message.trim());
  return sentence?.[1]?.trim() ?? null;
}
