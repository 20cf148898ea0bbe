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
  /** Whose eyes the pictures are made for. */
  budgetModel: string;
}

/** Everybody who thinks in one run; `system` is for who sees the screen. */
export async function buildChoosers(system: string): Promise<Choosers> {
  const provider = await actProvider();
  const chosen = process.env.KEZ_ACT_TEXT_CHOOSER?.trim().toLowerCase() ?? '';
  const readers: Readonly<Record<string, () => Chooser | undefined>> = {
    jev: scoringChooser,
    local: () => undefined,
    none: () => undefined,
  };
  const onlySees = process.env.KEZ_ACT_CHOOSER === 'vision';
  const reader = Object.hasOwn(readers, chosen) ? readers[chosen] : () => textChooser(provider);
  return {
    vision: visionChooser(provider, system),
    text: onlySees ? undefined : reader?.(),
    verify: makeVerifier(provider),
    budgetModel: provider.kind === 'anthropic' ? actModel() : provider.model,
  };
}
