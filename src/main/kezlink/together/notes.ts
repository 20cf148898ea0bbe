import { type RoomChange, roomChangeLine } from '#shared/rooms/changes';
import { systemNote } from '../../conversation/messages';
import { roomNow } from '../look/roomInWords';
import { takeMissed } from './missed';
import type { Together } from './session';
import { changesSince, type RoomSnapshot } from './snapshot';

// What she is told of her room with a turn, in the user's place and not as their words.

const UNDONE = 'They undid your last changes, so the room is back how it was before them.';

/** What the user changed while she wasn't told; asking for it uses it up. */
export function missedNote(characterId: string, room: RoomSnapshot): string {
  const missed = takeMissed(characterId);
  const changes = missed ? changesSince(missed.room, room) : [];
  if (changes.length === 0) return '';
  return systemNote(
    `a little while ago the player changed your room. What they changed: ${roomChangeLine(changes)}. You can bring it up if it fits the conversation.`,
  );
}

/** Has her say something about a room that the user has finished with. */
export const reactionNote = (changes: readonly RoomChange[]): string =>
  systemNote(
    `you live on the player's desktop wallpaper, in your room, and they just finished changing it. What they changed: ${roomChangeLine(changes)}. Say one short line to them about it, under fifteen words, in your own voice. It shows as a small speech bubble next to you.`,
  );

/** Has her say something about the room while the user decorates it. */
export const liveLineNote = (changes: readonly RoomChange[], isUndone: boolean): string =>
  systemNote(
    [
      'the player has your room editor open and is decorating your room while you watch.',
      isUndone ? UNDONE : `What they just changed: ${roomChangeLine(changes)}.`,
      'You can say one short line about it, under twelve words, in your own voice, as a small speech bubble next to you. Or reply with exactly (silence) if there is nothing worth saying yet.',
    ].join(' '),
  );

/** Tells her of the room that the two are decorating; from then on she knows of it. */
export function togetherNote(session: Together, { onCall }: { onCall: boolean }): string {
  const changes = changesSince(session.turnSeen, session.live);
  const news: string[] = [];
  if (changes.length > 0) {
    news.push(
      session.isUndone
        ? UNDONE
        : `What they changed since your last turn: ${roomChangeLine(changes)}.`,
    );
    session.markSeen();
  }
  return systemNote(
    [
      `the player has your room editor open and you are decorating your room together${onCall ? ' while you talk' : ''}.`,
      ...news,
      `In your room now: ${roomNow(session.live)}. If they ask you to change something or to have a go, use decorate, then say a short line about it.`,
    ].join(' '),
  );
}
