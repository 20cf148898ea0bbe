import { create } from 'zustand';
import type { RoomViewport } from '#shared/rooms/drawing/viewport';
import { removeItem } from '#shared/rooms/edits';
import type { RoomState } from '#shared/rooms/state';
import type { Outlines } from './outlines';

/** A dragged widget's position, as fractions of the widgets' layer. */
interface CarriedWidget {
  id: string;
  x: number;
  y: number;
  /** The guide lines that it has snapped to. */
  guideX?: number;
  guideY?: number;
}

interface StageState {
  /** The room's place in the window. */
  viewport: RoomViewport;
  /** The version of the room whose picture is on the screen. */
  shown: RoomState | null;
  /** The outlines of visible pieces. Those of new pieces are added when loaded. */
  outlines: Outlines;
  /** The dragged item has a picture of its own, so the room can be drawn without it. */
  holdsItem: boolean;
  widget: CarriedWidget | null;
  /** The side of the panels. */
  panelSide: 'left' | 'right';
}

/** The state of the room's picture on the screen. */
export const useStageStore = create<StageState>()(() => ({
  viewport: { scale: 0, left: 0, top: 0, width: 0, height: 0 },
  shown: null,
  outlines: new Map(),
  holdsItem: false,
  widget: null,
  panelSide: 'left',
}));

const roomsWithout = new WeakMap<RoomState, { index: number; room: RoomState }>();
const roomsWithoutItem = new WeakSet<RoomState>();

/** Returns the room without the dragged item. Repeated calls return the same object. */
export function roomWithout(state: RoomState, index: number): RoomState {
  const cached = roomsWithout.get(state);
  if (cached?.index === index) return cached.room;
  const room = removeItem(state, index);
  roomsWithout.set(state, { index, room });
  roomsWithoutItem.add(room);
  return room;
}

/**
 * Tells whether the room on the screen lacks the dragged item, which then needs its own picture.
 */
export const lacksItem = ({ shown }: StageState) => shown !== null && roomsWithoutItem.has(shown);
