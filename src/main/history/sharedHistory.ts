import { BACKSEAT_GAMES } from '#shared/backseat/games';
import type { ChatMessage } from '#shared/chatMessage';
import type { DigestLine } from '#shared/games/botMessages';
import { chessStory } from './chessStory';
import { durationInEnglish, type SessionEvent, summaryInEnglish } from './sessionText';

const LINE_CHARS = 200;

/** As much of a line as somebody needs who looks back. */
export const inShort = (text: string): string =>
  text.replace(/\s+/g, ' ').trim().slice(0, LINE_CHARS);

/** What a companion calls whoever speaks. */
export const SPEAKERS: Readonly<Record<DigestLine['who'], string>> = {
  player: 'player',
  you: 'you',
  other: 'another companion',
};

const AS_DONE = 'treat it as something you actually did, not a plan.';
const AS_WATCHED =
  'They shared their screen, and you watched and talked along — treat it as time that you really spent together. You did not play yourself.';

/** What the two did and how to take it. The row's own text won't do: it calls the user "you". */
function tellEvent(event: SessionEvent): string {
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

/** What a companion is told of a game or a call that a row reports. */
export function sharedHistory({ event }: Pick<ChatMessage, 'event'>): string {
  if (!event) return '';
  const said = event.kind === 'play' ? (event.said ?? []) : [];
  const lines = said.map(({ who, text }) => `${SPEAKERS[who]}: "${text}"`);
  const end = lines.length > 0 ? ` The last words there were ${lines.join(' ')}` : '';
  return `[Shared history: ${tellEvent(event)}${end}]`;
}
