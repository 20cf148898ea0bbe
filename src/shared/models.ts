import { type Message, msg } from './i18n/message';

/** Whether a model takes images. Only "no" disables features. */
export type VisionFlag = 'yes' | 'no' | 'unknown';

/** Facts about the companions' model for the interface. */
export interface LlmCapability {
  vision: VisionFlag;
  /** `null` for the hosted service and for Anthropic. */
  model: string | null;
  /** `null` for the hosted service. */
  provider: ProviderKind | null;
}

/** A provider's models. If they couldn't be loaded, `error` has a short reason. */
export interface ModelListing {
  models: { id: string; label?: string; vision: VisionFlag }[];
  error?: string;
}

/** In the order of the pickers. */
export const SHOWN_PROVIDERS = [
  'anthropic',
  'chatgpt',
  'openai',
  'deepseek',
  'qwen',
  'gemini',
  'grok',
  'openrouter',
  'ollama',
] as const;

/** No longer offered, but still supported for users who have chosen them. */
const GRANDFATHERED_PROVIDERS = [
  'mistral',
  'together',
  'groq',
  'fireworks',
  'cerebras',
  'perplexity',
] as const;

export const PROVIDER_KINDS = [...SHOWN_PROVIDERS, ...GRANDFATHERED_PROVIDERS] as const;
export type ProviderKind = (typeof PROVIDER_KINDS)[number];

export const PROVIDER_LABELS: Readonly<Record<ProviderKind, Message>> = {
  anthropic: msg('Anthropic'),
  chatgpt: msg('ChatGPT plan'),
  openai: msg('OpenAI'),
  deepseek: msg('DeepSeek'),
  qwen: msg('Qwen (Alibaba)'),
  gemini: msg('Google Gemini'),
  grok: msg('Grok (xAI)'),
  openrouter: msg('OpenRouter'),
  ollama: msg('Ollama (local)'),
  mistral: msg('Mistral'),
  together: msg('Together'),
  groq: msg('Groq'),
  fireworks: msg('Fireworks'),
  cerebras: msg('Cerebras'),
  perplexity: msg('Perplexity'),
};

export const COMPANION_MODEL = 'claude-haiku-5-5';

/** Used if the models of a ChatGPT account are unknown. */
const CHATGPT_FALLBACK_MODEL = 'gpt-6-luna';

export const DEFAULT_MODELS: Readonly<Record<ProviderKind, string>> = {
  anthropic: COMPANION_MODEL,
  openai: 'gpt-6-luna',
  deepseek: 'deepseek-v4-flash',
  qwen: 'qwen-plus',
  gemini: 'gemini-3.5-flash-lite',
  grok: 'grok-4.3',
  openrouter: 'anthropic/claude-haiku-4.5',
  ollama: 'llama3.1',
  mistral: 'mistral-large-latest',
  together: 'meta-llama/Llama-3.3-70B-Instruct-Turbo',
  groq: 'openai/gpt-oss-120b',
  fireworks: 'accounts/fireworks/models/llama-v3p1-70b-instruct',
  cerebras: 'gpt-oss-120b',
  perplexity: 'sonar',
  chatgpt: CHATGPT_FALLBACK_MODEL,
};

/** Earlier defaults that their services have ended. The first run has stored them for many users. */
const FORMER_DEFAULTS: Partial<Record<ProviderKind, string>> = {
  openai: 'gpt-5-mini',
  gemini: 'gemini-2.5-flash',
  grok: 'grok-4',
  groq: 'llama-3.3-70b-versatile',
  cerebras: 'llama-3.3-70b',
};

/** Whether a stored model may only be the one that the first run suggested. */
export const isSuggested = (kind: ProviderKind, model = DEFAULT_MODELS[kind]): boolean =>
  model === DEFAULT_MODELS[kind] || model === FORMER_DEFAULTS[kind];

/** Finds a model among those that its provider lists. Ollama lists "llama3.1" as "llama3.1:latest". */
export const findListed = <Listed extends { id: string }>(
  listed: readonly Listed[],
  model: string,
): Listed | undefined => listed.find(({ id }) => id === model || id === `${model}:latest`);

/**
 * Returns the model to use: the user's choice, or else the default. Once a service no longer offers
 * that, its newest relative replaces it.
 */
export function pickModel(
  kind: ProviderKind,
  stored: string | undefined,
  offered: readonly string[],
): string {
  const usual = DEFAULT_MODELS[kind];
  if (stored && !isSuggested(kind, stored)) return stored;
  const isOffered = (model: string) =>
    offered.includes(model) || offered.includes(`${model}:latest`);
  const known = [stored ?? usual, usual].find(isOffered);
  if (known) return known;
  const relatives = offered.filter((model) => familyOf(model) === familyOf(usual));
  const [newest] = relatives.sort((a, b) => versionOf(b) - versionOf(a));
  // Ollama offers only what the user has installed.
  const installed = kind === 'ollama' ? offered.find((model) => !/embed/.test(model)) : undefined;
  return newest ?? installed ?? usual;
}

const VERSION = /\d+(\.\d+)?/;
const familyOf = (model: string) => model.replace(VERSION, '');
const versionOf = (model: string) => Number(VERSION.exec(model)?.[0]);

const ANY = /^/;
const anyOf = (...patterns: RegExp[]) => new RegExp(patterns.map(({ source }) => source).join('|'));

/** From Qwen 3.5 on, only some of the largest models take no images. */
const QWEN_VISION = /-vl|omni|qwen(3\.([5-7](?!-max)|[89])|[4-9])/;

/** The names of models that take images, and of those that don't. "yes" is checked first. */
const VISION_BY_NAME: Partial<Record<ProviderKind, { yes?: RegExp; no?: RegExp }>> = {
  anthropic: { yes: ANY },
  gemini: { yes: ANY },
  // The service answers for "deepseek-v4-flash" with the newest of these.
  deepseek: { yes: /flash/, no: ANY },
  openai: { yes: /gpt-[5-9]|gpt-4o|gpt-4\.1|^o[34]/, no: /gpt-3\.5|davinci|babbage/ },
  chatgpt: { yes: /gpt-[5-9]/ },
  qwen: { yes: QWEN_VISION, no: ANY },
  grok: { yes: /vision|grok-[4-9]/ },
  openrouter: {
    yes: anyOf(
      /gpt-[5-9]|gpt-4o|claude|gemini|vision|pixtral|llama-3\.2-(11|90)b/,
      /deepseek-(v4\.\d-)?flash/,
      QWEN_VISION,
    ),
    no: /deepseek|mistral-7b|mistral-large(?!-25)|qwen/,
  },
};

/** Guesses from a model's name whether it takes images. */
export function modelVision(kind: ProviderKind, model: string): VisionFlag {
  const name = model.trim().toLowerCase();
  if (kind === 'ollama') return ollamaVisionHeuristic(name);
  const { yes, no } = VISION_BY_NAME[kind] ?? {};
  if (yes?.test(name)) return 'yes';
  return no?.test(name) ? 'no' : 'unknown';
}

const OLLAMA_VISION =
  /llava|moondream|minicpm-v|vision|internvl|llama4|gemma-?4|mistral-small-?3\.[12]|ministral-3|deepseek-ocr|vl\b/;

function ollamaVisionHeuristic(model: string): VisionFlag {
  const [, name = '', tag = ''] = /^(.*?)(?::([^:/]*))?$/.exec(model) ?? [];
  // In this family, only the smallest models take no images.
  if (/(^|\/)gemma-?3$/.test(name)) return /^(270m|1b)\b/.test(tag) ? 'no' : 'yes';
  return OLLAMA_VISION.test(name) ? 'yes' : 'unknown';
}

/** Returns the default model for a ChatGPT account: its newest small one. */
export function pickDefaultChatgptModel(models: readonly string[]): string {
  for (const size of [/luna/i, /mini/i, /nano/i]) {
    const [newest] = models
      .filter((model) => size.test(model))
      .sort((a, b) => gptGeneration(b) - gptGeneration(a));
    if (newest) return newest;
  }
  return models[0] ?? CHATGPT_FALLBACK_MODEL;
}

const gptGeneration = (model: string) => Number(/^gpt-(\d+(\.\d+)?)/i.exec(model)?.[1] ?? -1);
