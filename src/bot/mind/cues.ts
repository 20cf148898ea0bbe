import type { Reason } from './attention';

/** What she is told beside the news, by why she thinks. */
export const CUES: Readonly<Record<Reason, string>> = {
  news: '',
  quiet:
    '* Nothing has happened for a while, and you two are fine without words. Begin something useful or fun by yourself, say what really comes to your mind, or write (silence).',
  promise:
    '* You are not busy. If you have promised something, or somebody waits for something from you, call its tool now. Nobody hears what you write this time: else write (silence).',
};

export const GOODBYE_CUE =
  '* You are about to leave, and have said no goodbye yet: do, in one short line.';

/** In the app, a line without an answer looks like one that nobody got. */
export const WORD_CUE =
  "* The player wrote that in the app, and doesn't see you there: answer it in a few words.";

/** A crash must not cost a whole evening. */
export const NOTE_CUE =
  '* You have noted nothing for a while. If something here is worth knowing next week, remember() it now, in one line.';
