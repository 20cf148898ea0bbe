import type { RoomTime, SlotId } from './names';
import type { RoomState } from './state';

/** What the main process counts while the companion and the user decorate together. */
export const TOGETHER_COUNTS = [
  'live_lines',
  'call_pictures',
  'call_picture_skipped_unchanged',
  'call_picture_rate_limited',
  'her_edits_applied',
  'her_edits_suggested',
  'her_edits_rejected',
] as const;
export type TogetherCount = (typeof TOGETHER_COUNTS)[number];

export type RoomSide = 'left' | 'middle' | 'right';

/**
 * A change that the companion makes. `id` is the item that she expects at `index`. If another one
 * is there, nothing changes.
 */
export type RoomOp =
  | { op: 'add'; id: string; side?: RoomSide }
  | { op: 'remove'; index: number; id: string }
  | { op: 'move'; index: number; id: string; side: RoomSide }
  | { op: 'slot_tint'; slot: SlotId; tint: string }
  | { op: 'item_tint'; index: number; id: string; tint: string }
  | { op: 'slot_pattern'; slot: SlotId; pattern: string }
  | { op: 'item_pattern'; index: number; id: string; pattern: string }
  | { op: 'swap'; slot: SlotId; id: string | null }
  | { op: 'time'; time: RoomTime | 'auto' };

/** The room in an open editor, as the page reports it to the main process. */
export interface EditorSync {
  token: string;
  characterId: string;
  state: RoomState;
  /** Whether the companion made the last change, and the user can undo it with a button. */
  isHers: boolean;
}

/** What the main process reports to an open editor. `token` identifies its session. */
export type TogetherEvent = { token: string } & (
  | { kind: 'count'; key: TogetherCount }
  | {
      kind: 'edits';
      /** All changes of one answer have the same id, and are undone together. */
      id: string;
      /** A suggestion changes nothing until the user tries it. */
      mode: 'apply' | 'suggest';
      ops: RoomOp[];
      /** How many things will look different. */
      changes: number;
    }
);
