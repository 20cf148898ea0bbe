import { type Message, msg } from '#shared/i18n/message';
import { DEFAULT_MODELS, type ProviderKind } from '#shared/models';
import { PROVIDER_REGION_COPY } from '#shared/providerRegion';
import { kez } from '../link/kez';
import { sharedErrorText } from '../playtime/llmErrorText';

/** Why a key may not work. */
export type KeyDoubt = 'rejected' | 'region' | 'unreachable';

/** Tests the stored key with its provider; returns `null` if it seems to work. */
export async function probeKey(provider: ProviderKind): Promise<KeyDoubt | null> {
  try {
    return doubtAbout(provider, await requestRefusal(provider));
  } catch {
    return 'unreachable';
  }
}

async function requestRefusal(provider: ProviderKind): Promise<string | undefined> {
  // OpenRouter lists its models without a key, so send a test request.
  if (provider !== 'openrouter') return (await kez.llmListModels(provider)).error;
  const answer = await kez.llmTest(provider, DEFAULT_MODELS[provider]);
  return answer.ok ? undefined : answer.error;
}

const UNREACHED = ['timeout', 'network', 'proxy_login', 'certificate_date'];

/** Returns what a refusal means for the key; `null` if the problem may be temporary. */
export function doubtAbout(provider: ProviderKind, refusal: string | undefined): KeyDoubt | null {
  if (!refusal) return null;
  if (refusal === 'region_unsupported') return 'region';
  if (provider === 'ollama') return 'unreachable';
  if (refusal === 'unauthorized' || refusal === 'no_api_key') return 'rejected';
  if (provider === 'gemini' && refusal === 'http_400') return 'rejected';
  return UNREACHED.includes(refusal) ? 'unreachable' : null;
}

export function doubtText(provider: ProviderKind, doubt: KeyDoubt): Message {
  if (doubt === 'rejected') return msg('The provider rejected this API key.');
  if (doubt === 'region') return PROVIDER_REGION_COPY;
  return provider === 'ollama'
    ? msg("Couldn't reach Ollama on your computer. Make sure Ollama is running.")
    : msg("Couldn't reach the provider. Check your connection.");
}

const OTHER_MODEL = msg('The test failed. Try another model.');

const TEST_FAILURES: Readonly<Record<string, Message>> = {
  region_unsupported: PROVIDER_REGION_COPY,
  no_api_key: msg('No API key saved. Go back a step and paste your key.'),
  unauthorized: msg('The provider rejected this API key.'),
  // The usual text mentions Playtime, which the user can't open yet.
  llm_no_credit: msg('Your provider account is out of credit. Add some, then test again.'),
  llm_model_missing: OTHER_MODEL,
  timeout: msg('The test timed out. Check your connection and try again.'),
  network: msg("Couldn't reach the provider. Check your connection."),
};

/** Returns why a model didn't answer. Some providers have no key to check. */
export function testFailureText(provider: ProviderKind, error: string): Message {
  if (provider === 'ollama' && error === 'network') return doubtText(provider, 'unreachable');
  const known = TEST_FAILURES[error] ?? sharedErrorText(error);
  if (known) return known;
  return provider === 'chatgpt' || provider === 'ollama'
    ? OTHER_MODEL
    : msg('The test failed. Check the model name and your key.');
}
