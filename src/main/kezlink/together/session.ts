import { IpcChannel } from '#shared/ipc/contract';
import type { RoomChange } from '#shared/rooms/changes';
import { applyRoomOps } from '#shared/rooms/ops';
import { type RoomState, sameState } from '#shared/rooms/state';
import type { RoomOp, TogetherCount } from '#shared/rooms/together';
import { onProfileEnd } from '../../service/endings';
import { pushToAll } from '../../windows/push';
import type { RoomContext } from '../rooms/rooms';
import { keepMissed, type Missed, takeMissed } from './missed';
import { changesSince, type RoomSnapshot } from './snapshot';

const MAX_SESSIONS = 4;

/** The companion watches while the user edits her room. */
export class Together {
  /** Her next unasked line is about the changes since this state. */
  seen: RoomSnapshot;
  /** Her next answer is told the changes since this state. */
  turnSeen: RoomSnapshot;
  /** The room in the last picture of a call. */
  pictureSeen: RoomSnapshot;
  pictureAt = Number.NEGATIVE_INFINITY;
  /** When the companion last learned of changes. */
  lastLiveAt = Number.NEGATIVE_INFINITY;
  lastEditAt = Number.NEGATIVE_INFINITY;
  /** How many unasked lines she has said about the room. */
  liveShown = 0;
  /** Reasons for not speaking that were already reported. */
  readonly reportedSkips = new Set<string>();
  /**
   * The room before the companion's last changes. `null` once the user has changed something else.
   */
  private beforeOwnChanges: RoomState | null = null;
  private ownChangesId: string | undefined;
  /** The companion's last suggestion. The user may try it at any time. */
  idea: RoomOp[] = [];

  constructor(
    readonly token: string,
    readonly characterId: string,
    /** The room in the editor, saved or not. */
    public live: RoomContext,
    /** Changes that she missed before the editor opened. */
    private readonly missed: Missed | null,
  ) {
    this.seen = missed?.room ?? live;
    this.turnSeen = this.seen;
    this.pictureSeen = live;
  }

  /**
   * Takes over the room from the editor. `isHers` tells whether the last change there was the
   * companion's, such as an idea of hers that the user has tried. Returns whether the user has
   * changed the room.
   */
  sync(room: RoomContext, isHers = false): boolean {
    if (sameState(room.state, this.live.state)) return false;
    if (isHers && sameState(room.state, this.withIdea(this.live).state)) {
      this.applyIdea(room);
      return false;
    }
    if (!sameState(room.state, this.beforeOwnChanges)) this.beforeOwnChanges = null;
    this.live = room;
    this.lastEditAt = performance.now();
    return true;
  }

  private withIdea({ manifest, state }: RoomSnapshot): RoomSnapshot {
    return { manifest, state: applyRoomOps(manifest, state, this.idea) };
  }

  /** Counts the idea as the companion's own change. She still learns of the user's changes. */
  private applyIdea(room: RoomContext): void {
    this.beforeOwnChanges = this.live.state;
    this.ownChangesId = undefined;
    this.live = room;
    this.seen = this.withIdea(this.seen);
    this.turnSeen = this.withIdea(this.turnSeen);
    this.idea = [];
  }

  /** Takes over the companion's own changes. Those with the same `id` are undone together. */
  applyOwnChanges(state: RoomState, id: string): void {
    const before = (id === this.ownChangesId && this.beforeOwnChanges) || this.live.state;
    this.live = { ...this.live, state };
    this.markSeen();
    this.beforeOwnChanges = before;
    this.ownChangesId = id;
  }

  /** Notes that the companion knows everything up to this room. */
  markSeen(room: RoomSnapshot = this.live): void {
    this.seen = room;
    this.turnSeen = room;
    if (this.isUndone) this.beforeOwnChanges = null;
    this.lastLiveAt = performance.now();
  }

  unseenChanges() {
    return changesSince(this.seen, this.live);
  }

  /** Whether the user has undone the companion's last changes, and she doesn't know it yet. */
  get isUndone(): boolean {
    return this.beforeOwnChanges !== null && sameState(this.live.state, this.beforeOwnChanges);
  }

  /** Returns what undoing the companion's last changes would do. Empty once that isn't offered. */
  undoing(): RoomChange[] {
    const { manifest } = this.live;
    const before = this.beforeOwnChanges;
    return before ? changesSince(this.live, { manifest, state: before }) : [];
  }

  /** Ends the session. Changes from before it that she still doesn't know are kept for later. */
  end(): void {
    const { missed, seen, characterId } = this;
    if (missed?.room === seen) keepMissed(characterId, missed.room, missed.at);
  }

  /** Adds to a counter in the editor's analytics. */
  count(key: TogetherCount): void {
    pushToAll(IpcChannel.kezlink.editorEvent, { token: this.token, kind: 'count', key });
  }
}

/** By the editor's token, oldest first. */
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
