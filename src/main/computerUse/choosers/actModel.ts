import { COMPANION_MODEL } from '#shared/models';
import { buildLlmProvider } from '../../llm/provider';
import { createAnthropicProvider } from '../../models/anthropic';
import type { ModelProvider } from '../../models/types';

export const DEFAULT_ACT_MODEL = 'claude-sonnet-5';
/** A fast model for decisions without a picture. */
export const TEXT_CHOOSER_MODEL = COMPANION_MODEL;

export const actModel = (): string => process.env.KEZ_ACT_MODEL || DEFAULT_ACT_MODEL;

/** Returns the provider for computer use: the user's own, or Anthropic with a separate key. */
export function actProvider(): Promise<ModelProvider> {
  const apiKey = process.env.KEZ_ACT_ANTHROPIC_KEY;
  return apiKey
    ? createAnthropicProvider({ baseURL: 'https://api.anthropic.com', apiKey })
    : buildLlmProvider();
}

/** These models may think before they answer, which isn't possible with a forced tool. */
const mayThink = (model: string): boolean => /(?:sonnet|opus|fable)-5/.test(model);

const NO_THINKING = { thinking: { type: 'disabled' } };

/** Returns request fields that turn thinking off, for models that support it. */
export const withoutThinking = ({ kind }: ModelProvider, model: string) =>
  kind === 'anthropic' && mayThink(model) ? { anthropicExtra: NO_THINKING } : {};

/** Returns request fields that set how much the vision model thinks at each step. */
export function effort({ kind }: ModelProvider, model: string) {
  if (kind !== 'anthropic' || !mayThink(model)) return {};
  const { KEZ_ACT_THINKING, KEZ_ACT_EFFORT } = process.env;
  return {
    anthropicExtra:
      KEZ_ACT_THINKING === 'off'
        ? NO_THINKING
        : { output_config: { effort: KEZ_ACT_EFFORT || 'low' } },
  };
}
