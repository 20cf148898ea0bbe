import { BACKSEAT_GAMES } from '#shared/backseat/games';
import type { ChatMessage } from '#shared/chatMessage';
import type { DigestLine } from '#shared/games/botMessages';
import { chessStory } from './chessStory';
import { durationInEnglish, type SessionEvent, summaryInEnglish } from './sessionText';

const LINE_CHARS = 200;

/** Shortens a line for prompts that look back on a session. */
export const inShort = (text: string): string =>
  text.replace(/\s+/g, ' ').trim().slice(0, LINE_CHARS);

/** What prompts call the speakers. */
export const SPEAKERS: Readonly<Record<DigestLine['who'], string>> = {
  player: 'player',
  you: 'you',
  other: 'another companion',
};

const AS_DONE = 'treat it as something you actually did, not a plan.';
const AS_WATCHED =
  'They shared their screen, and you watched and talked along — treat it as time that you really spent together. You did not play yourself.';

/**
 * Describes the event and how to take it. The row's own text doesn't fit: it calls the user "you".
 */
function describeEvent(event: SessionEvent): string {
  const summary = summaryInEnglish('the player', event);
  if (event.kind === 'call') {
    return `${summary} That was a real voice call you were both on — treat it as a conversation you actually had.`;
  }
  const { game, chess } = event;
  if (chess) return `${summary} ${chessStory(chess)} You sat at the board together — ${AS_DONE}`;
  if (game === 'Draw!') return `${summary} One drew and the other guessed — ${AS_DONE}`;
  const isKnown = BACKSEAT_GAMES.some(({ name }) => name === game);
  if (isKnown || game === 'Backseat') {
    const what = isKnown ? `the player play ${game}` : "the player's screen";
    return `You watched ${what} for ${durationInEnglish(event)}. ${AS_WATCHED}`;
  }
  return `${summary} You were there together in the world — ${AS_DONE}`;
}

/** Returns what a prompt says about the game or the call that a row reports. */
export function sharedHistory({ event }: Pick<ChatMessage, 'event'>): string {
  if (!event) return '';
  const said = event.kind === 'play' ? (event.said ?? []) : [];
  const lines = said.map(({ who, text }) => `${SPEAKERS[who]}: "${text}"`);
  const end = lines.length > 0 ? ` The last words there were ${lines.join(' ')}` : '';
  return `[Shared history: ${describeEvent(event)}${end}]`;
}
