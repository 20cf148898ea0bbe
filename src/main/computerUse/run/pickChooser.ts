import type { Option } from '../perception/options';
import type { Perception } from '../perception/perceive';
import type { Choice, Chooser } from './types';

/** With fewer things to click, the text of a screen isn't enough for a choice. */
const MIN_RICHNESS = 3;
const MIN_CONFIDENCE = 0.35;

interface Choosers {
  vision: Chooser;
  /** A faster chooser that only reads the screen's text. */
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

/** Returns why the vision model has to choose instead, or `undefined` if the choice is usable. */
export function reasonForVision(choice: Choice, options: readonly Option[]): string | undefined {
  const { index, probs, error } = choice;
  const option = index === undefined ? undefined : options[index];
  const best = probs && Math.max(...probs);
  if (error) return error;
  if (option?.kind === 'type') return 'chose to type';
  if (!option?.action) return 'no option';
  return best !== undefined && best < MIN_CONFIDENCE ? `p=${best.toFixed(2)}` : undefined;
}
