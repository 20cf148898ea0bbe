import { JUK_DESCRIPTION } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { Translate } from '../i18n/lang';

/** What a companion is described with; the guide's words are the program's own. */
export const descriptionOf = (
  { description }: Pick<Character, 'description'>,
  t: Translate,
): string | null | undefined =>
  description === JUK_DESCRIPTION ? t(JUK_DESCRIPTION) : description;
