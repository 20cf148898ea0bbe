import { create } from 'zustand';
import type { SlotId } from '#shared/rooms/names';
import { applyRoomOps, changedParts } from '#shared/rooms/ops';
import type { RoomState } from '#shared/rooms/state';
import type { RoomOp, TogetherEvent } from '#shared/rooms/together';
import { sessionTracker, trackRoomEvent } from '../analytics/session';
import { commitHers, roomOf, undoIf, useEditorStore } from '../editorStore';
import { copyRoomPicture } from './roomPicture';

interface TogetherState {
  /** What she changed last, and the room that it led to. */
  hers: { room: RoomState; items: number[]; slots: SlotId[] } | null;
  /** What she would change, if the user wants it. */
  idea: RoomOp[] | null;
  /** The room as it looked before her last change. */
  before: HTMLCanvasElement | null;
}

const NOTHING: TogetherState = { hers: null, idea: null, before: null };

/** Her part in the room that is being edited. */
export const useTogetherStore = create<TogetherState>()(() => NOTHING);
const { getState: get, setState: set } = useTogetherStore;

export const resetTogether = (): void => set(NOTHING);

/** What the main process tells this editor. */
export function hearTogether(event: TogetherEvent): void {
  if (event.kind === 'count') sessionTracker()?.count(event.key);
  else if (event.mode === 'suggest') set({ idea: event.ops });
  else applyHers(event.ops);
}

/** Changes the room as she wants it, in one step; false if it is like that already. */
function applyHers(ops: readonly RoomOp[]): boolean {
  const now = roomOf(useEditorStore.getState());
  const room = now && applyRoomOps(now.manifest, now.state, ops);
  if (!room || room === now.state) return false;
  const before = copyRoomPicture();
  sessionTracker()?.markHers(room);
  commitHers(room);
  set({ before, hers: { room, ...changedParts(now.state, room) } });
  return true;
}

export function undoHers(): void {
  const { hers } = get();
  const before = copyRoomPicture();
  set({ hers: null });
  if (!hers || !undoIf(hers.room)) return;
  set({ before });
  sessionTracker()?.count('her_edits_undone');
  trackRoomEvent('kezlink_her_edit', { outcome: 'undone' });
}

export function tryIdea(): void {
  const { idea } = get();
  dismissIdea();
  if (!idea || !applyHers(idea)) return;
  sessionTracker()?.count('her_edits_tried');
  trackRoomEvent('kezlink_her_edit', { outcome: 'tried' });
}

export const dismissIdea = (): void => set({ idea: null });

export const forgetPicture = (): void => set({ before: null });
