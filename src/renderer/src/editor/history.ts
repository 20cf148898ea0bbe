import { type RoomState, sameState } from '#shared/rooms/state';

/** The undo history of a room. It is immutable: each step creates a new one. */
export interface History {
  /** Earlier versions, oldest first. */
  past: readonly RoomState[];
  present: RoomState;
  /** The stored version; `null` if the room was never saved. */
  saved: RoomState | null;
  /** The gesture that made the last step. */
  gesture: string | null;
}

const HISTORY_LIMIT = 60;

export const createHistory = (present: RoomState, saved: RoomState | null = present): History => ({
  past: [],
  present,
  saved,
  gesture: null,
});

/** Adds a step. Changes with the same gesture, such as dragging a colour, become one step. */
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

/** Notes that `sent` was saved, and is stored as `saved`. The room may have changed since. */
export function markSaved(history: History, saved: RoomState, sent: RoomState): History {
  if (history.present !== sent) return { ...history, saved };
  const present = sameState(sent, saved) ? sent : saved;
  return { ...history, present, saved: present, gesture: null };
}
