import { type Message, msg } from '#shared/i18n/message';
import type { ProviderKind } from '#shared/models';
import { PROVIDER_REGION_COPY, regionProviderLabel } from '#shared/providerRegion';
import { ERROR_COPY, hasErrorCopy } from '../errors/errorCopy';
import type { Translate } from '../i18n/lang';

const NOT_ELIGIBLE = msg("This ChatGPT account can't use its plan in Kez.");

/** Errors that keep a ChatGPT account from answering. */
const CHATGPT_FAILURES: Readonly<Record<string, Message>> = {
  chatgpt_signed_out: msg('Sign in with ChatGPT first.'),
  chatgpt_plan_disabled: msg('Turn on ChatGPT plan use first.'),
  chatgpt_usage_limit: msg("You've reached your ChatGPT plan's usage limit."),
  chatgpt_not_eligible: NOT_ELIGIBLE,
  chatgpt_forbidden: NOT_ELIGIBLE,
};

/** Returns the text that other screens show for an error. `word` is its code in lower case. */
export function sharedErrorText(word: string): Message | undefined {
  const code = word.toUpperCase();
  return CHATGPT_FAILURES[word] ?? (hasErrorCopy(code) ? ERROR_COPY[code] : undefined);
}

const TEXTS: Readonly<Record<string, Message>> = {
  no_api_key: msg('Add your API key first.'),
  region_unsupported: PROVIDER_REGION_COPY,
  unauthorized: msg('The provider rejected your key. Check that it is correct and active.'),
  timeout: msg('Timed out. Check your connection and try again.'),
  network: msg('Could not reach the provider. Check your connection.'),
};

/** Returns why a provider's models couldn't be listed, and what helps. */
export function llmErrorText(code: string, provider: ProviderKind, t: Translate): string {
  const status = /^http_(.+)/.exec(code)?.[1];
  if (status) return t('The provider returned an error (HTTP {status}).', { status });
  if (provider === 'ollama' && code === 'network') return t(ERROR_COPY.OLLAMA_UNREACHABLE);
  return t(TEXTS[code] ?? sharedErrorText(code) ?? msg('Something went wrong. Try again.'), {
    provider: regionProviderLabel(provider),
  });
}
