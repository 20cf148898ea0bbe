import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { type Message, msg } from '#shared/i18n/message';
import { looksIn } from '#shared/looks';
import { t } from '../i18n/lang';
import { withLabel } from '../i18n/sentences';

/** Descriptions of the built-in companions' shipped pictures. */
const BUILT_INS: Readonly<Record<string, Message>> = {
  [DEFAULT_CHARACTER_UUIDS.juk]: msg(
    'Brown hair whose tips flick outwards, freckles, a light blue jumper, and a pencil behind the ear.',
  ),
  [DEFAULT_CHARACTER_UUIDS.zidu]: msg(
    'A cloud of dark curls, round golden glasses, a calm smile, and a yellow scarf over a green jumper.',
  ),
  [DEFAULT_CHARACTER_UUIDS.vido]: msg(
    'White hair in the wind, green eyes, a plaster across the nose, a wide grin with one fang, and headphones around the neck.',
  ),
};

/** Describes a companion's picture for screen readers. */
export function portraitWords({
  id,
  name,
  portrait_image,
  persona,
}: Pick<Character, 'id' | 'name' | 'portrait_image' | 'persona'>): string {
  const builtIn = portrait_image ? undefined : BUILT_INS[id];
  const looks = builtIn ? t(builtIn) : looksIn(persona.source);
  return looks ? withLabel(name, looks) : name;
}
