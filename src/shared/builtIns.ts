import type { Character } from './character';
import { msg } from './i18n/message';

// Separate from the schemas, so that the page needn't load their library.

/** The ids of the built-in companions in the hosted library. Juk is the guide. */
export const DEFAULT_CHARACTER_UUIDS = {
  juk: '07d3f8c3-06cd-465e-aadd-a704b22f66c9',
  zidu: 'e944cb14-d866-4412-b170-fb67889bee2f',
  vido: '12070b26-9c7e-471a-8ae2-469d97e6081d',
} as const;
/** The guide's description, which is translated. */
export const JUK_DESCRIPTION = msg('Your guide, and nosy about everything.');
/** The hosted account that owns them. */
export const DEFAULT_CHARACTERS_OWNER = '63a32f83-d5bc-4e0c-9f0c-28b6c7182c93';

/**
 * Whether a companion comes with the program. Older builds marked their copies with `is_default`.
 */
export const isBuiltIn = (c: Pick<Character, 'is_default' | 'owner'>) =>
  c.is_default || c.owner === DEFAULT_CHARACTERS_OWNER;
