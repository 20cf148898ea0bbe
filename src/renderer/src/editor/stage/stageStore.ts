import { create } from 'zustand';
import type { RoomViewport } from '#shared/rooms/drawing/viewport';
import { removeItem } from '#shared/rooms/edits';
import type { RoomState } from '#shared/rooms/state';
import type { Outlines } from './outlines';

/** A widget that is being dragged, in fractions of their layer. */
interface CarriedWidget {
  id: string;
  x: number;
  y: number;
  /** The lines that it was drawn to. */
  guideX?: number;
  guideY?: number;
}

interface StageState {
  /** Where the room lies in the window. */
  viewport: RoomViewport;
  /** The room whose picture is up. */
  shown: RoomState | null;
  /** Of what is drawn; those of new pieces follow in a moment. */
  outlines: Outlines;
  /** The picture of the item under the pointer is there, so that the room can do without it. */
  holdsItem: boolean;
  widget: CarriedWidget | null;
  /** Where the panels stand. */
  panelSide: 'left' | 'right';
}

/** What the editor sees of the room on its screen. */
export const useStageStore = create<StageState>()(() => ({
  viewport: { scale: 0, left: 0, top: 0, width: 0, height: 0 },
  shown: null,
  outlines: new Map(),
  holdsItem: false,
  widget: null,
  panelSide: 'left',
}));

const emptied = new WeakMap<RoomState, { index: number; room: RoomState }>();
const withouts = new WeakSet<RoomState>();

/** The room without an item that is being carried; the same one at each call. */
export function roomWithout(state: RoomState, index: number): RoomState {
  const known = emptied.get(state);
  if (known?.index === index) return known.room;
  const room = removeItem(state, index);
  emptied.set(state, { index, room });
  withouts.add(room);
  return room;
}

/** Whether the picture that is up lacks the carried item, which has to be drawn over it then. */
export const lacksItem = ({ shown }: StageState) => shown !== null && withouts.has(shown);
