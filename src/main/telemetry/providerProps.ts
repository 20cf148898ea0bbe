import type { UserConfig } from '#shared/config';

const MODEL_FAMILIES: readonly (readonly [family: string, names: RegExp])[] = [
  ['claude', /claude|haiku|sonnet|opus/],
  ['gpt_oss', /gpt-oss/],
  ['gpt', /(^|[/:-])(gpt|chatgpt|o[1-9])([-.:]|$)|gpt-?\d/],
  ['gemini', /gemini/],
  ['gemma', /gemma/],
  ['llama', /llama/],
  ['qwen', /qwen|qwq/],
  ['deepseek', /deepseek/],
  ['mistral', /mistral|mixtral|ministral|magistral|codestral|devstral/],
  ['grok', /grok/],
  ['phi', /(^|[/:-])phi/],
  ['glm', /glm/],
  ['kimi', /kimi|moonshot/],
  ['sonar', /sonar/],
  ['command', /command|cohere/],
];

export function modelFamily(model: string | null | undefined): string | null {
  const name = model?.trim().toLowerCase();
  if (!name) return null;
  return MODEL_FAMILIES.find(([, names]) => names.test(name))?.[0] ?? 'other';
}

/** Returns the event properties for the user's model: its family, never its name. */
export function providerProps(
  backendKind: UserConfig['ai_backend_kind'],
  onboarded: boolean,
  cfg: { provider: string; provider_config: Record<string, unknown> },
  defaultModels: Readonly<Record<string, string>>,
) {
  if (backendKind === 'cloud-proxy') {
    return { ai_provider: 'cloud', llm_provider: 'kez_cloud', model_family: 'claude' };
  }
  if (!onboarded) return { ai_provider: 'unset', llm_provider: 'unset', model_family: null };

  const provider = /^[a-z0-9_]{1,24}$/.test(cfg.provider) ? cfg.provider : 'anthropic';
  const chosen = (cfg.provider_config[provider] as { model?: unknown } | null | undefined)?.model;
  const model = typeof chosen === 'string' ? chosen.trim() : '';
  return {
    ai_provider: provider === 'ollama' || provider === 'chatgpt' ? provider : 'byok',
    llm_provider: provider,
    model_family: modelFamily(model || defaultModels[provider]),
  };
}
