/** The minimum pause after each line of the companion. */
export const MIN_SPEAK_GAP_MS = 8000;

/** The longest that a quiet user delays the companion's remarks about the screen. */
export const MAX_QUIET_MS = 10_000;
