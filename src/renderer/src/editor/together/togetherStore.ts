import { create } from 'zustand';
import type { SlotId } from '#shared/rooms/names';
import { applyRoomOps, changedParts } from '#shared/rooms/ops';
import type { RoomState } from '#shared/rooms/state';
import type { RoomOp, TogetherEvent } from '#shared/rooms/together';
import { sessionTracker, trackRoomEvent } from '../analytics/session';
import { commitCompanionEdit, roomOf, undoIf, useEditorStore } from '../editorStore';
import { copyRoomPicture } from './roomPicture';

interface TogetherState {
  /** Her last changes, and the version of the room that they led to. */
  companionEdit: { id?: string; room: RoomState; items: number[]; slots: SlotId[] } | null;
  /** A change that she suggests, for the user to accept. */
  idea: RoomOp[] | null;
  /** The picture of the room before her last change. */
  before: HTMLCanvasElement | null;
}

const EMPTY: TogetherState = { companionEdit: null, idea: null, before: null };

/** The companion's part in the open editor. */
export const useTogetherStore = create<TogetherState>()(() => EMPTY);
const { getState: get, setState: set } = useTogetherStore;

export const resetTogether = (): void => set(EMPTY);

/** Handles an event from the main process. */
export function handleTogetherEvent(event: TogetherEvent): void {
  if (event.kind === 'count') sessionTracker()?.count(event.key);
  else if (event.mode === 'suggest') set({ idea: event.ops });
  else applyCompanionEdit(event.ops, event.id);
}

/**
 * Applies the companion's change. Changes with the same `id` are undone together. Returns false if
 * it changes nothing.
 */
function applyCompanionEdit(ops: readonly RoomOp[], id?: string): boolean {
  const current = roomOf(useEditorStore.getState());
  const room = current && applyRoomOps(current.manifest, current.state, ops);
  if (!room || room === current.state) return false;
  const before = copyRoomPicture();
  sessionTracker()?.markCompanionEdit(room);
  const { companionEdit: last } = get();
  commitCompanionEdit(room, id !== undefined && last?.id === id ? last.room : undefined);
  const stepStart = useEditorStore.getState().history?.past.at(-1) ?? current.state;
  set({ before, companionEdit: { id, room, ...changedParts(stepStart, room) } });
  return true;
}

export function undoCompanionEdit(): void {
  const { companionEdit } = get();
  const before = copyRoomPicture();
  set({ companionEdit: null });
  if (!companionEdit || !undoIf(companionEdit.room)) return;
  set({ before });
  sessionTracker()?.count('her_edits_undone');
  trackRoomEvent('kezlink_her_edit', { outcome: 'undone' });
}

export function tryIdea(): void {
  const { idea } = get();
  dismissIdea();
  if (!idea || !applyCompanionEdit(idea)) return;
  sessionTracker()?.count('her_edits_tried');
  trackRoomEvent('kezlink_her_edit', { outcome: 'tried' });
}

export const dismissIdea = (): void => set({ idea: null });

export const clearPicture = (): void => set({ before: null });
