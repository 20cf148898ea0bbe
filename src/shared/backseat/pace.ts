/** After each line of hers the user has so much peace at least. */
export const MIN_SPEAK_GAP_MS = 8000;

/** What happens on the screen is never kept from her for longer, however quiet the user is. */
export const MAX_QUIET_MS = 10_000;
