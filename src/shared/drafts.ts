/** The key of the draft with the user's name and answers in an unfinished first run. */
export const FIRST_RUN_DRAFT = 'first-run';
