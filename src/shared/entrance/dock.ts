import type { Rect } from './rect';

/** The actions of the buttons below a companion in her room. */
export const KEZLINK_DOCK_ACTIONS = ['edit', 'deafen', 'moveout', 'decorate', 'later'] as const;
export type DockAction = (typeof KEZLINK_DOCK_ACTIONS)[number];

/** Whether the dock offers to decorate the room: after a line of the companion, or by itself. */
export const KEZLINK_DOCK_OFFERS = ['none', 'her', 'prompt'] as const;
export type DockOffer = (typeof KEZLINK_DOCK_OFFERS)[number];

export interface DockState {
  /** Whether the companion says nothing unasked. */
  deafened: boolean;
  offer: DockOffer;
}

export interface DockButton extends Rect {
  id: DockAction;
}
