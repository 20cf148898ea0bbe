import type { ModelProvider, ModelResult } from '../../models/types';
import { ACT_TOOLS, parseAction } from '../actions';
import type { Option } from '../perception/options';
import type { Choice, Chooser } from '../run/types';
import { actModel, effort } from './actModel';
import { buildStepContent } from './stepText';

const MAX_TOKENS = 1024;
const TIMEOUT_MS = 45_000;

/** Sees the screen and calls one action. */
export function visionChooser(provider: ModelProvider, system: string): Chooser {
  const model = actModel();
  return {
    name: 'vision',
    model,
    async choose(state, options, history, signal) {
      const result = await provider.call({
        ...effort(provider, model),
        model,
        maxTokens: MAX_TOKENS,
        timeoutMs: TIMEOUT_MS,
        signal,
        // Cached, because it stays the same for the whole run.
        system: [{ type: 'text', text: system, cache_control: { type: 'ephemeral' } }],
        tools: ACT_TOOLS,
        messages: [{ role: 'user', content: buildStepContent(state, options, history) }],
      });
      return { ...choiceFromResult(result, options), usage: result.usage };
    },
  };
}

/** Returns the first valid action and the first spoken line among the model's calls. */
export function choiceFromResult(
  { toolUses, text }: Pick<ModelResult, 'toolUses' | 'text'>,
  options: readonly Option[],
): Choice {
  const choice: Choice = { scratch: text };
  const errors: string[] = [];
  let extra = 0;
  for (const { name, input } of toolUses) {
    const parsed = parseAction(name, input);
    if (!parsed.ok) {
      errors.push(`${name}: ${parsed.error}`);
      continue;
    }
    const { action } = parsed;
    if (action.name === 'say') choice.say ??= action.input.text;
    else if (choice.action || choice.index !== undefined) extra++;
    else if (action.name !== 'choose') choice.action = action;
    else if (action.input.index < options.length) choice.index = action.input.index;
    else errors.push(`choose: there is no option ${action.input.index}`);
  }
  const hasNoAction = !choice.action && choice.index === undefined;
  if (hasNoAction && errors.length === 0) errors.push('no action was called');
  if (extra > 0) errors.push(`only the first action runs each step, ${extra} more ignored`);
  return errors.length > 0 ? { ...choice, error: errors.join('; ') } : choice;
}
