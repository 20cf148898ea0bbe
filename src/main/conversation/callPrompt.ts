import { canWatch, hasGames } from '#shared/games/catalogue';
import { othersLine } from '../talk/callLines';
import { paragraphs, VOICE_CALL_PRIMER_BASE, voiceCallTogether } from '../talk/promptText';

const TEXT_IS_SPOKEN =
  'The player is waiting on a live line, so answer fast. The text you write is spoken aloud as your line, so write only the line itself, with no tool call needed to speak it.';

const TYPED =
  'A line marked "(typed)" the player wrote in place of saying it. It deserves an answer first.';

const GOODBYE =
  'Answer a goodbye with a short one, and hang up with end_call when the conversation is clearly over.';

const MAY_BE_SILENT =
  'You do not have to answer every line: if the last thing said does not need a reply from you, reply with exactly (silence) and nothing else. It is never shown or spoken, and just ends your turn. Never answer a goodbye with it: say a short goodbye back, and hang up with end_call when the conversation is clearly over.';

interface Call {
  /** The other companions on the call. */
  peers: readonly string[];
  /** This companion sees the user's screen. */
  isWatching?: boolean | undefined;
  /** This companion is in a game. */
  isPlaying?: boolean | undefined;
  /** Another companion sees the user's screen. */
  isShared?: boolean | undefined;
}

/** Returns what a companion reads first when she is on a call. */
export function callFrame({ peers, isWatching, isPlaying, isShared }: Call): string {
  // Suggest nothing to do while the two watch or play.
  const suggestions =
    isWatching || isPlaying
      ? ''
      : voiceCallTogether({ play: hasGames(), shareScreen: canWatch() && !isShared });
  return paragraphs(
    `[voice call] ${VOICE_CALL_PRIMER_BASE}${suggestions}${TEXT_IS_SPOKEN} ${TYPED}`,
    isWatching ? GOODBYE : MAY_BE_SILENT,
    peers.length > 0 ? `[group call] ${groupCallNote(peers)}` : '',
  );
}

const groupCallNote = (peers: readonly string[]): string =>
  [
    `This is a GROUP voice call: on the line with you are the player and ${new Intl.ListFormat('en').format(peers)} (${peers.length + 1} of you companions, plus the player).`,
    `A line prefixed with a name in parentheses, like "${othersLine(peers[0] ?? '', '...')}", is that companion talking, not the player, and you may talk straight back to them.`,
    'Speak only as yourself: never write a line for another companion or for the player, and never copy the format with the name in parentheses.',
    'When the player asks the whole group, answer for yourself. When a line is clearly meant for one of the others and you have nothing to add, reply with exactly (silence).',
    'Keep every turn to ONE short spoken line. Keep a good back-and-forth alive, bow out once a thread has run its course, and do not feel that you must reply to every line.',
  ].join(' ');

/** Ends the latest message, because the voice may fail or return at any time. */
export const UNHEARD_NOTE =
  "[Your voice doesn't reach them right now: they read what you say. Speak of it only if they do.]";
