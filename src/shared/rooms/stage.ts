import type { Rect } from '../entrance/rect';

/** What the main window shows over the desktop, in the place of the room there. */
export const KEZLINK_STAGE_PURPOSES = ['intro', 'editor', 'move_in'] as const;
export type StagePurpose = (typeof KEZLINK_STAGE_PURPOSES)[number];

/** From where the editor of a room was opened. */
export const EDITOR_OPENED_FROM = [
  'gear',
  'dock',
  'move_in',
  'button',
  'tour',
  'offer',
  'other',
] as const;
export type EditorOpenedFrom = (typeof EDITOR_OPENED_FROM)[number];

export const MINIMIZE_SURFACES = ['live_card', 'desktop_hint', 'other'] as const;
export type MinimizeSurface = (typeof MINIMIZE_SURFACES)[number];

/** After which way onto the desktop she offers to decorate together. */
export const OFFER_VIAS = ['intro', 'move_in'] as const;
export type OfferVia = (typeof OFFER_VIAS)[number];

export type StageRequest =
  | {
      action: 'enter';
      purpose: StagePurpose;
      characterId: string;
      openedFrom?: EditorOpenedFrom;
    }
  /** With `reveal` the window steps aside, and the desktop shows. */
  | { action: 'exit'; reveal: boolean }
  | { action: 'reveal'; purpose: StagePurpose; characterId: string }
  | { action: 'minimize_others'; surface: MinimizeSurface; reveal?: boolean };

export type StageError =
  'no_window' | 'busy' | 'native_fullscreen' | 'disabled' | 'unsupported' | 'failed';

export type StageAnswer =
  | {
      ok: true;
      /** Where the display lies in the window, once that is over the desktop. */
      frame?: Rect;
      /** How many windows were minimized, where that is known. */
      minimized?: number;
    }
  | { ok: false; error: StageError };

/** Asks the main window for the editor of a companion's room. */
export interface RoomEditorRequest {
  characterId: string;
  openedFrom: EditorOpenedFrom;
  /** Over the desktop, and not in the window. */
  desktop: boolean;
}
