/** The minimum pause after each line of the companion. */
export const MIN_SPEAK_GAP_MS = 8000;

/** The maximum pause before a remark about something new, even if the user never answers. */
export const MAX_QUIET_MS = 10_000;
