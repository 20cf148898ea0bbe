import type { Rect } from './rect';

/** What the buttons below her do. */
export const KEZLINK_DOCK_ACTIONS = ['edit', 'deafen', 'moveout', 'decorate', 'later'] as const;
export type DockAction = (typeof KEZLINK_DOCK_ACTIONS)[number];

/** Whether the dock offers to decorate together: after a line of hers, or by asking itself. */
export const KEZLINK_DOCK_OFFERS = ['none', 'her', 'prompt'] as const;
export type DockOffer = (typeof KEZLINK_DOCK_OFFERS)[number];

export interface DockState {
  /** She says nothing unasked. */
  deafened: boolean;
  offer: DockOffer;
}

export interface DockButton extends Rect {
  id: DockAction;
}
