import type { Character } from '#shared/character';
import { descriptionOf } from '../components/descriptionOf';
import type { Translate } from '../i18n/lang';

const KIND_LINE_MAX = 80;

/** Returns who a companion is, as "A ski-lift attendant", if her description is short enough. */
export function kindLineOf(
  companion: Pick<Character, 'name' | 'description'>,
  t: Translate,
): string {
  const { name } = companion;
  const line = descriptionOf(companion, t)?.replace(/\s+/g, ' ').trim() ?? '';
  const lowerName = name.trim().toLowerCase();
  const rest = line.slice(lowerName.length);
  const startsWithName = line.toLowerCase().startsWith(lowerName) && /^(, |[，、])/.test(rest);
  const kind = (startsWithName ? rest.slice(1).trim() : line).replace(/[.。\s]+$/, '');
  if (!kind || kind.length > KIND_LINE_MAX) return t('Companion');
  return kind.charAt(0).toUpperCase() + kind.slice(1);
}
