import { type Message, msg } from '#shared/i18n/message';
import { DEFAULT_MODELS, type ProviderKind } from '#shared/models';
import { PROVIDER_REGION_COPY } from '#shared/providerRegion';
import { kez } from '../link/kez';
import { sharedErrorText } from '../playtime/llmErrorText';

/** Why a key may not work. */
export type KeyDoubt = 'rejected' | 'region' | 'unreachable';

/** Asks a provider whether it takes the stored key; null if nothing speaks against it. */
export async function probeKey(provider: ProviderKind): Promise<KeyDoubt | null> {
  try {
    return doubtAbout(provider, await refusalOf(provider));
  } catch {
    return 'unreachable';
  }
}

async function refusalOf(provider: ProviderKind): Promise<string | undefined> {
  // It tells its models to everybody.
  if (provider !== 'openrouter') return (await kez.llmListModels(provider)).error;
  const answer = await kez.llmTest(provider, DEFAULT_MODELS[provider]);
  return answer.ok ? undefined : answer.error;
}

/** What a refusal says about the key. Whatever else is wrong may pass. */
export function doubtAbout(provider: ProviderKind, refusal: string | undefined): KeyDoubt | null {
  if (!refusal) return null;
  if (refusal === 'region_unsupported') return 'region';
  if (provider === 'ollama') return 'unreachable';
  if (refusal === 'unauthorized' || refusal === 'no_api_key') return 'rejected';
  if (provider === 'gemini' && refusal === 'http_400') return 'rejected';
  return refusal === 'timeout' || refusal === 'network' ? 'unreachable' : null;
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
  // Other places send the user to Playtime, which comes later.
  llm_no_credit: msg('Your provider account is out of credit. Add some, then test again.'),
  llm_model_missing: OTHER_MODEL,
  timeout: msg('The test timed out. Check your connection and try again.'),
  network: msg("Couldn't reach the provider. Check your connection."),
};

/** Why a model didn't answer. Not every provider has a key to look at. */
export function testFailureText(provider: ProviderKind, error: string): Message {
  const known = TEST_FAILURES[error] ?? sharedErrorText(error);
  if (known) return known;
  return provider === 'chatgpt' || provider === 'ollama'
    ? OTHER_MODEL
    : msg('The test failed. Check the model name and your key.');
}
