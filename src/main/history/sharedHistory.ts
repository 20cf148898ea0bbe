import { BACKSEAT_GAMES } from '#shared/backseat/games';
import type { ChatMessage } from '#shared/chatMessage';
import type { DigestLine } from '#shared/games/botMessages';
import { chessStory } from './chessStory';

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

const SHARED_HISTORY = {
  play: 'You were there together in the world — treat it as something you actually did, not a plan.',
  board: 'You sat at the board together — treat it as something you actually did, not a plan.',
  watch:
    'They shared their screen, and you watched and talked along — treat it as time that you really spent together. You did not play yourself.',
  call: 'That was a real voice call you were both on — treat it as a conversation you actually had.',
};

const wasWatched = (game: string): boolean =>
  game === 'Backseat' || BACKSEAT_GAMES.some(({ name }) => name === game);

/** What a companion is told of a game or a call that a row reports. */
export function sharedHistory({ text, event }: Pick<ChatMessage, 'text' | 'event'>): string {
  if (!event) return '';
  if (event.kind === 'play' && event.chess) {
    return `[Shared history: ${text} ${chessStory(event.chess)} ${SHARED_HISTORY.board}]`;
  }
  const said = event.kind === 'play' ? (event.said ?? []) : [];
  const how = event.kind === 'play' && wasWatched(event.game) ? 'watch' : event.kind;
  const lines = said.map((line) => `${SPEAKERS[line.who]}: "${line.text}"`);
  const end = lines.length > 0 ? ` The last words there were ${lines.join(' ')}` : '';
  return `[Shared history: ${text} ${SHARED_HISTORY[how]}${end}]`;
}
