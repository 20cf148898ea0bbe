/**
 * Fields of the memory shared with the event tap's thread: listen, end, and the user's first event.
 */
export const [ARMED, CLOSING, FIRST] = [0, 1, 2];
export const STATE_BYTES = 12;

/** Marks the events that this process makes, to tell them from the user's. */
export const OWN_EVENT = 0x6b657a;
export const USER_DATA = 42;

export interface TapReport {
  /** 0 without permission. */
  tap: number;
}

const [KEY_DOWN, FLAGS_CHANGED] = [10, 12];
/**
 * The system's numbers for presses and movements. Not for released keys, which may have been
 * pressed earlier.
 */
export const WATCHED = [1, 3, 5, 6, 7, KEY_DOWN, FLAGS_CHANGED, 22, 25, 27];
export const isKey = (type: number): boolean => type === KEY_DOWN || type === FLAGS_CHANGED;
