import { type RoomState, sameState } from '#shared/rooms/state';

/** What the user did to a room since the editor opened. It never changes: each step makes a new one. */
export interface History {
  /** Earlier rooms, the oldest first. */
  past: readonly RoomState[];
  present: RoomState;
  /** As the room is stored; null for one that isn't. */
  saved: RoomState | null;
  /** The movement of the hand that the last step belongs to. */
  gesture: string | null;
}

const HISTORY_LIMIT = 60;

export const createHistory = (present: RoomState, saved: RoomState | null = present): History => ({
  past: [],
  present,
  saved,
  gesture: null,
});

/** Edits of one gesture, such as a colour that is dragged about, are undone together. */
export function commitEdit(
  history: History,
  next: RoomState,
  gesture: string | null = null,
): History {
  if (sameState(history.present, next)) {
    return gesture === history.gesture ? history : { ...history, gesture };
  }
  if (gesture !== null && gesture === history.gesture) return { ...history, present: next };
  const past = [...history.past, history.present].slice(-HISTORY_LIMIT);
  return { ...history, past, present: next, gesture };
}

export const endGesture = (history: History): History =>
  history.gesture === null ? history : { ...history, gesture: null };

export function undo(history: History): History {
  const present = history.past.at(-1);
  return present
    ? { ...history, past: history.past.slice(0, -1), present, gesture: null }
    : history;
}

export const canUndo = ({ past }: History) => past.length > 0;

export const isDirty = ({ present, saved }: History) => !sameState(present, saved);

/** `saved` is what became of the room that was `sent`; the user may have gone on meanwhile. */
export function markSaved(history: History, saved: RoomState, sent: RoomState): History {
  if (history.present !== sent) return { ...history, saved };
  const present = sameState(sent, saved) ? sent : saved;
  return { ...history, present, saved: present, gesture: null };
}
