import { msg } from './i18n/message';

/** A companion's words when she can't answer, and the user can do nothing but wait. */
export const FAILURE_LINE = msg("sorry, i couldn't reply just now. try again in a moment?");
