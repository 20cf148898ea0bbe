import { JUK_DESCRIPTION } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { Translate } from '../i18n/lang';

/** Returns a companion's description. The guide's is translated, as a text of the program. */
export const descriptionOf = (
  { description }: Pick<Character, 'description'>,
  t: Translate,
): string | null | undefined =>
  description === JUK_DESCRIPTION ? t(JUK_DESCRIPTION) : description;
