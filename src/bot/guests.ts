import { oneLine } from '#shared/oneLine';

// Guests are people in the game who are neither the player nor companions. They may take any name.

const MAX_NAME = 32;
const MARK = ' (a guest)';

/** Returns a name that guests can choose, such as a pet's, so that it can't look like a line. */
export const plainName = (name: string): string => oneLine(name.replace(/[:()]/g, ' '), MAX_NAME);

/** Returns a guest's name with a mark, since it may be the player's. */
export const guestName = (name: string): string => `${plainName(name)}${MARK}`;

/** Whether guests are in the game, or the one of this name. Older game packs don't list them. */
export const isGuestIn = (guests: readonly string[] | undefined, name?: string): boolean =>
  !guests || (name === undefined ? guests.length > 0 : guests.includes(name));

/** Returns the name without the mark; `undefined` if it has none. */
export const guestIn = (words: string): string | undefined =>
  words.endsWith(MARK) ? words.slice(0, -MARK.length) : undefined;
