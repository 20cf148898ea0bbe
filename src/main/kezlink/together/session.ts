import { IpcChannel } from '#shared/ipc/contract';
import { type RoomState, sameState } from '#shared/rooms/state';
import type { TogetherCount } from '#shared/rooms/together';
import { onProfileEnd } from '../../service/endings';
import { pushToAll } from '../../windows/push';
import type { RoomContext } from '../rooms/rooms';
import { keepMissed, type Missed, takeMissed } from './missed';
import { changesSince, type RoomSnapshot } from './snapshot';

const MAX_SESSIONS = 4;

/** The editor of her room is open, and she watches. */
export class Together {
  /** The room as she last heard of it, for what she says unasked. */
  seen: RoomSnapshot;
  /** The same for her answers. */
  turnSeen: RoomSnapshot;
  /** The room in the last picture of a call. */
  pictureSeen: RoomSnapshot;
  pictureAt = Number.NEGATIVE_INFINITY;
  /** When she last heard what changed. */
  lastLiveAt = Number.NEGATIVE_INFINITY;
  lastEditAt = Number.NEGATIVE_INFINITY;
  /** What she said about the room, unasked. */
  liveShown = 0;
  /** Why she said nothing, each reason once. */
  readonly reportedSkips = new Set<string>();
  /** The room before her own last changes, until the user goes on with it. */
  private herBefore: RoomState | null = null;

  constructor(
    readonly token: string,
    readonly characterId: string,
    /** The room in the editor, saved or not. */
    public live: RoomContext,
    /** What she was to hear of before the editor opened. */
    private readonly missed: Missed | null,
  ) {
    this.seen = missed?.room ?? live;
    this.turnSeen = this.seen;
    this.pictureSeen = live;
  }

  /** Takes the room as the user has made it; false if it was like that already. */
  sync(room: RoomContext): boolean {
    if (sameState(room.state, this.live.state)) return false;
    if (!sameState(room.state, this.herBefore)) this.herBefore = null;
    this.live = room;
    this.lastEditAt = performance.now();
    return true;
  }

  /** Takes the room as she has made it herself. */
  takeHers(state: RoomState): void {
    const before = this.live.state;
    this.live = { ...this.live, state };
    this.markSeen();
    this.herBefore = before;
  }

  /** She knows of everything up to this room. */
  markSeen(room: RoomSnapshot = this.live): void {
    this.seen = room;
    this.turnSeen = room;
    this.herBefore = null;
    this.lastLiveAt = performance.now();
  }

  unseenChanges() {
    return changesSince(this.seen, this.live);
  }

  /** The user has undone her last changes, and she hasn't heard of it. */
  get isUndone(): boolean {
    return this.herBefore !== null && sameState(this.live.state, this.herBefore);
  }

  /** What she still hasn't heard of from before is kept for later. */
  end(): void {
    const { missed, seen, characterId } = this;
    if (missed?.room === seen) keepMissed(characterId, missed.room, missed.at);
  }

  /** Counts for the editor's own account of the session. */
  count(key: TogetherCount): void {
    pushToAll(IpcChannel.kezlink.editorEvent, { token: this.token, kind: 'count', key });
  }
}

/** By the editor's token, the oldest first. */
const sessions = new Map<string, Together>();

onProfileEnd('decorating together', () => sessions.clear());

export function openTogether(token: string, characterId: string, room: RoomContext): void {
  if (sessions.has(token)) return;
  const before = togetherFor(characterId);
  if (before) closeTogether(before.token);
  for (const [oldest] of [...sessions].slice(0, 1 - MAX_SESSIONS)) closeTogether(oldest);
  sessions.set(token, new Together(token, characterId, room, takeMissed(characterId)));
}

export const togetherByToken = (token: string): Together | undefined => sessions.get(token);

export const togetherFor = (characterId: string): Together | undefined =>
  [...sessions.values()].find((session) => session.characterId === characterId);

export function closeTogether(token: string): Together | undefined {
  const session = sessions.get(token);
  sessions.delete(token);
  session?.end();
  return session;
}
