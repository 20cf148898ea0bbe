import type { Option } from '../perception/options';
import type { Perception } from '../perception/perceive';
import type { Choice, Chooser } from './types';

/** With fewer things to click, the words of a screen say too little. */
const MIN_RICHNESS = 3;
const MIN_CONFIDENCE = 0.35;

interface Choosers {
  vision: Chooser;
  /** Reads the words of the screen alone, which is quicker. */
  text?: Chooser;
}

export function pickChooser(
  { vision, text }: Choosers,
  perception: Perception | undefined,
  mustSee: boolean,
): { chooser: Chooser; reason: string } {
  const see = (reason: string) => ({ chooser: vision, reason });
  if (!text) return see('no_text_chooser');
  if (mustSee) return see('forced');
  if (!perception) return see('no_perception');
  if (perception.richness < MIN_RICHNESS) return see('thin');
  if (perception.focusedEmpty) return see('typing');
  return { chooser: text, reason: 'text' };
}

/** Why somebody has to look who can see the screen; nothing when the choice holds. */
export function whyLook(choice: Choice, options: readonly Option[]): string | undefined {
  const { index, probs, error } = choice;
  const option = index === undefined ? undefined : options[index];
  const best = probs && Math.max(...probs);
  if (error) return error;
  if (option?.kind === 'type') return 'chose to type';
  if (!option?.action) return 'no option';
  return best !== undefined && best < MIN_CONFIDENCE ? `p=${best.toFixed(2)}` : undefined;
}
