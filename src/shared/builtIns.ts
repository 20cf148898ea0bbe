import type { Character } from './character';
import { msg } from './i18n/message';

// Apart from the schemas: with them the page would have to load their whole library.

/** The built-in companions, under the ids that they have in the hosted library; Juk is the guide. */
export const DEFAULT_CHARACTER_UUIDS = {
  juk: '07d3f8c3-06cd-465e-aadd-a704b22f66c9',
  zidu: 'e944cb14-d866-4412-b170-fb67889bee2f',
  vido: '12070b26-9c7e-471a-8ae2-469d97e6081d',
} as const;
/** Who the guide is, in a line that the interface says in its own language. */
export const JUK_DESCRIPTION = msg('Your guide, and nosy about everything.');
/** The hosted account that they belong to. */
export const DEFAULT_CHARACTERS_OWNER = '63a32f83-d5bc-4e0c-9f0c-28b6c7182c93';

/** Whether it is one of the program's own; older builds marked their copies. */
export const isBuiltIn = (c: Pick<Character, 'is_default' | 'owner'>) =>
  c.is_default || c.owner === DEFAULT_CHARACTERS_OWNER;
