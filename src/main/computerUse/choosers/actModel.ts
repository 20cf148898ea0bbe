import { COMPANION_MODEL } from '#shared/models';
import { buildLlmProvider } from '../../llm/provider';
import { createAnthropicProvider } from '../../models/anthropic';
import type { ModelProvider } from '../../models/types';

export const DEFAULT_ACT_MODEL = 'claude-sonnet-5';
/** A quick one, for what needs no eyes. */
export const TEXT_CHOOSER_MODEL = COMPANION_MODEL;

export const actModel = (): string => process.env.KEZ_ACT_MODEL || DEFAULT_ACT_MODEL;

/** Who thinks while a companion acts: the user's model, or one with a key of its own. */
export function actProvider(): Promise<ModelProvider> {
  const apiKey = process.env.KEZ_ACT_ANTHROPIC_KEY;
  return apiKey
    ? createAnthropicProvider({ baseURL: 'https://api.anthropic.com', apiKey })
    : buildLlmProvider();
}

/** These can think before they answer, which a forced tool forbids. */
const mayThink = (model: string): boolean => /(?:sonnet|opus|fable)-5/.test(model);

const NO_THINKING = { thinking: { type: 'disabled' } };

/** Further fields of a request to a model that isn't to think first. */
export const withoutThinking = ({ kind }: ModelProvider, model: string) =>
  kind === 'anthropic' && mayThink(model) ? { anthropicExtra: NO_THINKING } : {};

/** How much the model that sees the screen thinks about each step. */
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
