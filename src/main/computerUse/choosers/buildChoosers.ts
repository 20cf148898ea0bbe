import type { Chooser, Verify } from '../run/types';
import { actModel, actProvider } from './actModel';
import { scoringChooser } from './scoringChooser';
import { textChooser } from './textChooser';
import { makeVerifier } from './verifier';
import { visionChooser } from './visionChooser';

export interface Choosers {
  vision: Chooser;
  text?: Chooser;
  verify: Verify;
  /** The model that decides the size of the pictures. */
  budgetModel: string;
}

/** Creates the models for one run. `system` is the vision model's prompt. */
export async function buildChoosers(system: string): Promise<Choosers> {
  const provider = await actProvider();
  const chosen = process.env.KEZ_ACT_TEXT_CHOOSER?.trim().toLowerCase() ?? '';
  const textChoosers: Readonly<Record<string, () => Chooser | undefined>> = {
    jev: scoringChooser,
    local: () => undefined,
    none: () => undefined,
  };
  const isVisionOnly = process.env.KEZ_ACT_CHOOSER === 'vision';
  const makeTextChooser = Object.hasOwn(textChoosers, chosen)
    ? textChoosers[chosen]
    : () => textChooser(provider);
  return {
    vision: visionChooser(provider, system),
    text: isVisionOnly ? undefined : makeTextChooser?.(),
    verify: makeVerifier(provider),
    budgetModel: provider.kind === 'anthropic' ? actModel() : provider.model,
  };
}
