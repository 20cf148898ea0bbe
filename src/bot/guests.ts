import { oneLine } from '#shared/oneLine';

// Guests are people in the game who are neither the player nor companions. They may take any name.

const MAX_NAME = 32;
const MARK = ' (a guest)';

/** Returns a guest's name with a mark, since it may be the player's. */
export const guestName = (name: string): string =>
  `${oneLine(name.replace(/[:()]/g, ' '), MAX_NAME)}${MARK}`;

/** Returns the name without the mark; `undefined` if it has none. */
export const guestIn = (words: string): string | undefined =>
  words.endsWith(MARK) ? words.slice(0, -MARK.length) : undefined;
