/** What the event tap's thread shares: whether it is to listen or to end, and what it heard first. */
export const [ARMED, CLOSING, FIRST] = [0, 1, 2];
export const STATE_BYTES = 12;

/** Stands in every event that is made here, and in none of the user's. */
export const OWN_EVENT = 0x6b657a;
export const USER_DATA = 42;

export interface TapReport {
  /** 0 without the grant. */
  tap: number;
}

const [KEY_DOWN, FLAGS_CHANGED] = [10, 12];
/** Presses and movements by the system's numbers. A key may come up that was down before. */
export const WATCHED = [1, 3, 5, 6, 7, KEY_DOWN, FLAGS_CHANGED, 22, 25, 27];
export const isKey = (type: number): boolean => type === KEY_DOWN || type === FLAGS_CHANGED;
