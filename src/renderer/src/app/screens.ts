import { BootSplash } from '../frame/BootSplash';
import { CharactersScreen } from '../home/CharactersScreen';
import { type Asked, type Entry, lazily } from './tables';

// `navigate({ kind: 'chat', characterId })` follows from the name of an entry and the properties of
// its component. One line each, in the order of the alphabet, so that lines join without conflict.

const BESIDE_RAIL = {
  chat: lazily(() => import('../chat/ChatScreen')),
  home: CharactersScreen,
} satisfies Record<string, Entry>;

export const WITHOUT_RAIL = {} satisfies Record<string, Entry>;

/** The whole page is theirs: no strip, banner or dialog shows with them. */
export const ALONE = {
  loading: BootSplash,
} satisfies Record<string, Entry>;

export const SCREENS = { ...BESIDE_RAIL, ...WITHOUT_RAIL, ...ALONE };

export type View = Asked<typeof SCREENS>;
